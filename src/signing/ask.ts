import {showAlert} from '../platform/failures';
import {text} from '../resources/text';

type Question = 'changeSectionWarning' | 'clearSection' | 'deleteChip' | 'deleteAttachment';
/** A question before something is lost: the action that shows it. */
export const ask = (question: Question, yes: () => void, [stay, go] = ['No', 'Yes']) =>
  showAlert({
    header: text(`signature.alert.${question}.header`),
    subHeader: '',
    message: text(`signature.alert.${question}.message`),
    buttons: [{text: stay ?? ''}, {text: go ?? '', handler: yes}],
  });
