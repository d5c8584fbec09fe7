import type {PnnvValue} from '../controls/pnnv';
import {slice} from '../platform/slice';
import {section} from '../report/engine/section';

/** The crew's free text, or why there is none. */
export const narrative = slice('narrative', {narrativeText: '', narrativeTextPNNV: null as PnnvValue | null, hpi: ''}, e => ({
  SET_NARRATIVE_STATE: e.merge('narrative'),
  RESET_STATE: e.reset(),
}));

export const narrativeSection = section(narrative)({
  name: 'saveNarrative',
  place: 'patient.narrative',
  reset: narrative.do.RESET_STATE,
  fill: narrative.do.SET_NARRATIVE_STATE,
  fromCreation: true,
});
