/*
 * Holds the size and reaction of both pupils with a text on them, and stores them under prNabc.
 * The setters change the state; SAVE_PUPILS is the event by which the section stores it.
 */
import {slice} from '../../platform/slice';
import {noOption} from '../../reference/picklistOption';
import {section} from '../../report/engine/section';

export const pupils = slice(
  'pupils',
  {pupilSizeL: noOption, pupilSizeR: noOption, pupilRxL: noOption, pupilRxR: noOption, headReactive: ''},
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
