import {useLeave} from '../platform/navigation';
import {AppRoutes} from '../platform/routes';
import {type App, useApp, useValue} from '../platform/useApp';
import {dropCustomSignature, hasUnsavedCustomSignature} from './customSignatures';
import {dropSignature, hasUnsavedStandardSignature} from './signatures';

const PAGES = [AppRoutes.SIGNATURE_ROUTE, AppRoutes.TERMS_CONDITIONS_TAB];

/** Gives up what isn't saved of the signature on the page. */
export const dropUnsaved = (app: App) => {
  const {signatureType} = app.state().customFormSignature.customSignatureClientData;
  if (signatureType === 'standardSignature') dropSignature(app);
  else dropCustomSignature(app);
};
/** For the pages on which one signs: whether something isn't saved yet. It goes once these pages are left, whichever way. */
export function useUnsavedSignature(): boolean {
  const app = useApp();
  useLeave(() => dropUnsaved(app), PAGES);
  return useValue(
    ({signatures, customFormSignature}) =>
      hasUnsavedStandardSignature(signatures) || hasUnsavedCustomSignature(customFormSignature.customSignatureClientData),
  );
}
