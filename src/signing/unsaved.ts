import {AppRoutes} from '../platform/routes';
import type {App} from '../platform/store';
import type {State} from '../state';
import type {Question} from './ask';
import {dropPhoto} from './cameraAttachments';
import {dropCustomSignature, hasUnsavedCustomSignature} from './customSignatures';
import {dropSignature, hasUnsavedStandardSignature} from './signatures';

/** Work that only its own Save stores. */
export interface Work {
  /** Where it is done, and the pages that belong there. */
  readonly pages: readonly [string, ...string[]];
  readonly question: Question;
  readonly isUnsaved: (state: State) => boolean;
  readonly drop: (app: App) => void;
}
export const signature: Work = {
  pages: [AppRoutes.SIGNATURE_ROUTE, AppRoutes.TERMS_CONDITIONS_TAB],
  question: 'changeSectionWarning',
  isUnsaved: ({signatures, customFormSignature}) =>
    hasUnsavedStandardSignature(signatures) || hasUnsavedCustomSignature(customFormSignature.customSignatureClientData),
  // Both kinds: a chart whose application ended may hold one of the kind that isn't shown.
  drop: app => {
    dropSignature(app);
    dropCustomSignature(app);
  },
};
export const photo: Work = {
  pages: [AppRoutes.CAMERA_ATTACHMENTS_ROUTE],
  question: 'unsavedPhoto',
  isUnsaved: state => state.cameraAttachments.image !== null,
  drop: dropPhoto,
};
/** Shows the picture that waits, but takes nobody away from a signature: two pages that both hold something would send the crew back and forth for ever. */
export function showPhoto({state}: App, go: (path: string) => void) {
  const isSigning = signature.pages.includes(location.pathname) && signature.isUnsaved(state());
  if (!isSigning) go(photo.pages[0]);
}
