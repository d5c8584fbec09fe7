/*
 * Keeps the record of the patient's drains and tubes and ties it to its place in the stored
 * report. One comparison with the initial values decides both whether the exam holds data and
 * whether its section is empty.
 */
import {isEqualIgnoringKeyOrder} from '../platform/records';
import {slice} from '../platform/slice';
import {noOption} from '../reference/picklistOption';
import {section} from '../report/engine/section';

/** Drains and tubes that the patient has, documented once for the report. Those that the crew places are procedures. */
export const drainsAndTubes = slice(
  'drainsAndTubes',
  {
    ngTube: '',
    ngTubeSuction: noOption,
    ogTube: '',
    ogTubeSuction: noOption,
    chestTubeL: '',
    chestTubeLSuction: noOption,
    chestTubeR: '',
    chestTubeRSuction: noOption,
    foley: '',
    foleyColor: noOption,
    pegTube: '',
    /** Unknown until the switch is used. */
    pegTubeCapped: null as 0 | 1 | null,
    ileostomy: noOption,
    colostomy: noOption,
    ventriculostomy: '',
    csfColor: noOption,
    comments: '',
  },
  e => ({
    SET_CHEST_TUBE_L_SUCTION: e.set('chestTubeLSuction'),
    SET_CHEST_TUBE_R_SUCTION: e.set('chestTubeRSuction'),
    SET_COMMENTS_OTHER: e.set('comments'),
    SET_DRAINS_AND_TUBES: e.replace('drainsAndTubes'),
    RESET_DRAINS_AND_TUBES: e.reset(),
  }),
);
export type DrainsAndTubes = typeof drainsAndTubes.initial;
/**
 * A single changed field is enough. A peg tube switched to 0 counts as documented too, since it
 * starts as null.
 */
export const holdsDrains = (record: DrainsAndTubes) => !isEqualIgnoringKeyOrder(record, drainsAndTubes.initial);

export const drainsAndTubesSection = section(drainsAndTubes)({
  name: 'saveDrainsAndTubes',
  place: 'additionalAssessment.drainsAndTubes',
  reset: drainsAndTubes.do.RESET_DRAINS_AND_TUBES,
  fill: drainsAndTubes.do.SET_DRAINS_AND_TUBES,
  // Uses the same test as the list of exams, so that what is listed as documented is not taken for
  // empty here.
  isEmpty: record => !holdsDrains(record),
});
