/*
 * Describes the comments of the initial assessment as data, and opens the shared comments page for
 * one of them. An entry says where the text is read, which action and field take the edited text,
 * which action saves it and how long it may be. Content sections pass an entry to their comment
 * link, and openComment turns it into what chooseComment expects.
 */
import {TabRoutes} from '../../platform/routes';
import type {App} from '../../platform/store';
import {chooseComment} from '../../report/comments';
import type {State} from '../../state';
import {initialAssessmentAirway} from './initialAssessmentAirway';
import {initialAssessmentCardio} from './initialAssessmentCardio';
import {neuro} from './neuro';
import {respiratory} from './respiratory';

/** A comment of the initial assessment, which has a page of its own. */
export interface AssessmentComment {
  readonly title: string;
  /**
   * Reads the current text from the whole state, as some comments lie deeper than the slice
   * itself.
   */
  readonly written: (state: State) => string;
  /**
   * Only the type is asked for, which lets the slices' action creators stand here without being
   * called.
   */
  readonly set: {readonly type: string};
  readonly field: string;
  readonly save: {readonly type: string};
  readonly length: number;
}
const cardio = initialAssessmentCardio.do;
const airway = initialAssessmentAirway.do;

export const assessmentComments = {
  neuro: {
    title: 'Neuro Comments',
    written: ({neuro}) => neuro.headFindings,
    set: neuro.do.SET_HEADFINDINGS,
    field: 'headFindings',
    save: neuro.do.SAVE_NEURO,
    length: 500,
  },
  airway: {
    title: 'Airway Comments',
    // Airway and cardio keep their comments one level down, in prNabc.
    written: ({initialAssessmentAirway}) => initialAssessmentAirway.prNabc.airComments,
    set: airway.SET_INITIAL_ASSESSMENT_AIRWAY_COMMENTS,
    field: 'airComments',
    save: airway.SAVE_INITIAL_ASSESSMENT_AIRWAY,
    length: 500,
  },
  respiratory: {
    title: 'Respiratory Comments',
    written: ({respiratory}) => respiratory.respComments,
    set: respiratory.do.SET_RESP_COMMENT,
    field: 'respComments',
    save: respiratory.do.SAVE_RESPIRATORY,
    length: 500,
  },
  breathSounds: {
    title: 'Breath Sounds Comments',
    // Shares slice and save action with the respiratory comment, but has its own field and a limit
    // of 250 instead of 500.
    written: ({respiratory}) => respiratory.cvBreathComments,
    set: respiratory.do.SET_BREATHSOUNDS_COMMENT,
    field: 'cvBreathComments',
    save: respiratory.do.SAVE_RESPIRATORY,
    length: 250,
  },
  cardio: {
    title: 'Cardio Comments',
    written: ({initialAssessmentCardio}) => initialAssessmentCardio.prNabc.cvComments,
    set: cardio.SET_CVCOMMENTS,
    field: 'cvComments',
    save: cardio.SAVE_INITIAL_ASSESSMENT_CARDIO,
    length: 250,
  },
} satisfies Record<string, AssessmentComment>;

/** Tells the comments page what to edit. */
export function openComment(app: App, {title, written, set, field, save, length}: AssessmentComment) {
  // Passes action types and the field name as strings, not functions. The text is read once, at
  // the moment of opening.
  chooseComment(app, {
    commentPageTitle: title,
    commentText: written(app.state()),
    commentMaxLength: length,
    onChangeAction: [set.type, field],
    saveAction: [save.type],
    previousPagePath: TabRoutes.INITIAL_ASSESSMENT,
  });
}
