import {slice} from '../../platform/slice';
import type {PicklistOption} from '../../reference/picklistOption';
import {section} from '../../report/engine/section';

const option = null as PicklistOption | null;
const left = {pulseCarotid: option, pulseRadL: option, pulseBraL: option, pulseFemL: option, pulseDorsL: option};
const right = {pulseCarotidR: option, pulseRadR: option, pulseBraR: option, pulseFemR: option, pulseDorsR: option};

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
