/*
 * Builds the alerts of the signing code: questions that carry a callback for the yes, and plain
 * messages.
 */
import {type Alert, answers, showAlert} from '../platform/failures';
import {alertText} from '../resources/text';

/**
 * Each name ends a text key: 'deleteChip' reads signature.alert.deleteChip, so a new question
 * needs its text there.
 */
export type Question = 'changeSectionWarning' | 'unsavedPhoto' | 'clearSection' | 'deleteChip' | 'deleteAttachment';
/** A question before something is lost. */
export const asking = (question: Question, yes: () => void, stay: 'Cancel' | 'No' = 'No', go: 'Ok' | 'Yes' = 'Yes'): Alert => ({
  ...alertText(`signature.alert.${question}`),
  buttons: answers(yes, stay, go),
});
/** The action that shows it. */
export const ask = (...question: Parameters<typeof asking>) => showAlert(asking(...question));

export const tell = (header: string, message: string) => showAlert({header, message});
