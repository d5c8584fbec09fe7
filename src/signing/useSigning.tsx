import {useLeave} from '../platform/navigation';
import {AppRoutes} from '../platform/routes';
import type {App} from '../platform/store';
import {useApp} from '../platform/useApp';
import {useGuard} from '../platform/useGuard';
import type {State} from '../state';
import {asking} from './ask';
import {dropCustomSignature, hasUnsavedCustomSignature} from './customSignatures';
import {dropSignature, hasUnsavedStandardSignature} from './signatures';

const PAGES = [AppRoutes.SIGNATURE_ROUTE, AppRoutes.TERMS_CONDITIONS_TAB];

export const hasUnsavedSignature = ({signatures, customFormSignature}: State) =>
  hasUnsavedStandardSignature(signatures) || hasUnsavedCustomSignature(customFormSignature.customSignatureClientData);
/** Of both kinds: a chart whose application has ended may hold one that isn't shown. */
export function dropUnsavedSignature(app: App) {
  dropSignature(app);
  dropCustomSignature(app);
}

/** For the pages of signing: what isn't saved is given up with them, after a question. */
export function useSigning() {
  const app = useApp();
  useGuard(leave => (hasUnsavedSignature(app.state()) ? asking('changeSectionWarning', leave) : undefined), PAGES);
  useLeave(() => dropUnsavedSignature(app), PAGES);
}
