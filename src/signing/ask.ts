import {answers, showAlert} from '../platform/failures';
import {alertText} from '../resources/text';

export type Question = 'changeSectionWarning' | 'unsavedPhoto' | 'clearSection' | 'deleteChip' | 'deleteAttachment';
/** A question before something is lost: the action that shows it. */
export const ask = (question: Question, yes: () => void, stay: 'Cancel' | 'No' = 'No', go: 'Ok' | 'Yes' = 'Yes') =>
  showAlert({
    ...alertText(`signature.alert.${question}`),
    buttons: answers(yes, stay, go),
  });

export const tell = (header: string, message: string) => showAlert({header, message});
