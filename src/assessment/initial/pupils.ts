import {slice} from '../../platform/slice';
import type {PicklistOption} from '../../reference/picklistOption';
import {section} from '../../report/engine/section';

const option = null as PicklistOption | null;

export const pupils = slice(
  'pupils',
  {pupilSizeL: option, pupilSizeR: option, pupilRxL: option, pupilRxR: option, headReactive: ''},
  e => ({
    ...e.joined('pupilSizeL', 'pupilSizeR', 'pupilRxL', 'pupilRxR', 'headReactive'),
    SAVE_PUPILS: e.event(),
    SET_PUPILS: e.merge('pupils'),
    RESET_PUPILS_STATE: e.reset(),
  }),
);

export const pupilsSection = section(pupils)({
  name: 'savePupils',
  place: 'prNabc',
  reset: pupils.do.RESET_PUPILS_STATE,
  fill: pupils.do.SET_PUPILS,
  savedBy: [pupils.do.SAVE_PUPILS],
});
