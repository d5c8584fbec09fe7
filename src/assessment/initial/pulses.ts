/*
 * Holds the pulses at five places on each side and stores them under prNabc. The setters change
 * the state, and SAVE_PULSES is the event that stores it.
 */
import {slice} from '../../platform/slice';
import {noOption} from '../../reference/picklistOption';
import {section} from '../../report/engine/section';

/**
 * Only the carotid has no L in its name: pulseCarotid is the left one, pulseCarotidR the right.
 */
const left = {pulseCarotid: noOption, pulseRadL: noOption, pulseBraL: noOption, pulseFemL: noOption, pulseDorsL: noOption};
const right = {pulseCarotidR: noOption, pulseRadR: noOption, pulseBraR: noOption, pulseFemR: noOption, pulseDorsR: noOption};

export const pulses = slice('pulses', {...left, ...right}, e => ({
  ...e.joined('pulseCarotid', 'pulseRadL', 'pulseBraL', 'pulseFemL', 'pulseDorsL'),
  ...e.joined('pulseCarotidR', 'pulseRadR', 'pulseBraR', 'pulseFemR', 'pulseDorsR'),
  SAVE_PULSES: e.event(),
  SET_PULSES: e.merge('pulses'),
  RESET_STATE: e.reset(),
}));

export const pulsesSection = section(pulses)({
  name: 'savePulses',
  place: 'prNabc',
  reset: pulses.do.RESET_STATE,
  fill: pulses.do.SET_PULSES,
  savedBy: [pulses.do.SAVE_PULSES],
});
