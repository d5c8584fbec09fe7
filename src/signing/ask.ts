import {answers, showAlert} from '../platform/failures';
import {text} from '../resources/text';

export type Question = 'changeSectionWarning' | 'unsavedPhoto' | 'clearSection' | 'deleteChip' | 'deleteAttachment';
/** A question before something is lost: the action that shows it. */
export const ask = (question: Question, yes: () => void, stay: 'Cancel' | 'No' = 'No', go: 'Ok' | 'Yes' = 'Yes') =>
  showAlert({
    header: text(`signature.alert.${question}.header`),
    message: text(`signature.alert.${question}.message`),
    buttons: answers(yes, stay, go),
  });

export const tell = (header: string, message: string) => showAlert({header, message});
export const GONE = 'This chart is no longer on this device: it was uploaded or deleted elsewhere.';
