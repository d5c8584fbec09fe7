import {showAlert} from '../platform/failures';
import {text} from '../resources/text';

export type Question = 'changeSectionWarning' | 'unsavedPhoto' | 'clearSection' | 'deleteChip' | 'deleteAttachment';
/** A question before something is lost: the action that shows it. */
export const ask = (question: Question, yes: () => void, [stay, go] = ['No', 'Yes']) =>
  showAlert({
    header: text(`signature.alert.${question}.header`),
    subHeader: '',
    message: text(`signature.alert.${question}.message`),
    buttons: [{text: stay ?? ''}, {text: go ?? '', handler: yes}],
  });

export const tell = (header: string, message: string) => showAlert({header, subHeader: '', message, buttons: [{text: 'Ok'}]});
export const GONE = 'This chart is no longer on this device: it was uploaded or deleted elsewhere.';
