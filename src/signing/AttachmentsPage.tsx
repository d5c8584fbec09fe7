/*
 * Shows the buttons that add something to the report and, below them, lists of what it holds. Both
 * come from tables: BUTTONS says when a button appears and what a press does, LISTS says where
 * entries of one kind stand in the state and how they are named, drawn and removed. A tap on an
 * entry hands its picture up to the page, which keeps it in local state and opens the dialog,
 * while a swipe leads to a question before anything is deleted. Whether the lists are visible is a
 * flag in the state of the signatures, which the page sets when it is mounted.
 */
import Camera from 'lucide-react/icons/camera';
import Eye from 'lucide-react/icons/eye';
import EyeOff from 'lucide-react/icons/eye-off';
import MonitorDown from 'lucide-react/icons/monitor-down';
import ScanLine from 'lucide-react/icons/scan-line';
import Signature from 'lucide-react/icons/signature';
import {type ComponentType, useEffect, useState} from 'react';
import {breakable} from '../controls/breakable';
import {type Picture, PictureDialog} from '../controls/PictureDialog';
import {SwipeRow} from '../controls/SwipeRow';
import {Toolbar} from '../controls/Toolbar';
import {beginMonitorImport, ekgImport, offersMonitorImport} from '../devices/ekgImport';
import {ReportAttachmentItem} from '../devices/ReportAttachmentItem';
import {isImported} from '../patient/demographicsFields';
import {PcrTitleHeader} from '../platform/frame/PcrTitleHeader';
import {capitalize} from '../platform/masks';
import {useGo, useOnline} from '../platform/navigation';
import {phiMark} from '../platform/PhiLabel';
import {AppRoutes} from '../platform/routes';
import {batch} from '../platform/slice';
import {type App, useApp, useValue} from '../platform/useApp';
import {text} from '../resources/text';
import type {State} from '../state';
import {ask} from './ask';
import './attachments.css';
import {deletePhoto, showPhoto, takePicture} from './cameraAttachments';
import {deleteCustomSignature} from './customSignatures';
import {deleteSignature, signatures} from './signatures';

/** What can be added to the report. */
interface AddButton {
  /**
   * Serves as the React key of the button too, so no two buttons may share one.
   */
  readonly label: string;
  readonly Icon: typeof Camera;
  /**
   * Add takes a missing `show` as true and a missing `disabled` as false, so a button with neither
   * is visible and can be pressed.
   */
  readonly show?: (state: State, online: boolean) => boolean;
  readonly disabled?: (state: State) => boolean;
  readonly note?: string;
  readonly press: (app: App, go: (path: string) => void) => void;
}
const BUTTONS: readonly AddButton[] = [
  {
    label: "Scan Driver's License",
    Icon: ScanLine,
    // As on the patient's page: a licence would put another name over the allergies of the patient who was looked up.
    show: state => !isImported(state),
    press: (_, go) => go(AppRoutes.DL_SCANNER_ROUTE),
  },
  {label: 'ECG Import', Icon: MonitorDown, show: offersMonitorImport, press: (_, go) => beginMonitorImport(go)},
  {
    label: 'Add Signature',
    Icon: Signature,
    // Either kind is enough: without a standard signature, a single custom option still brings the
    // button up.
    show: ({options: {signatureOptions}}) =>
      signatureOptions.isStandardSignatureConfigured || signatureOptions.customSignatureOptions.length > 0,
    press: ({put}, go) => {
      put(signatures.do.SAVE_TEMP_SIGNATURE(''));
      go(AppRoutes.SIGNATURE_ROUTE);
    },
  },
  {
    label: 'Camera',
    Icon: Camera,
    disabled: state => state.cameraAttachments.disableCameraButton,
    note: text('attachments.LimitOfFiveCameraAttachments'),
    // A picture that already waits in the state cuts the condition short, and the camera is not
    // asked. Otherwise the photo page opens only if takePicture reports success, so a picture that
    // was not taken leaves the crew where it is.
    press: async (app, go) => {
      // One that became ready at a bad moment comes first. Wherever the crew has turned meanwhile: nobody would look for it later.
      if (app.state().cameraAttachments.image || (await takePicture(app))) showPhoto(app, go);
    },
  },
];

/** What the report holds of one kind. */
interface AttachmentList<E> {
  readonly title: string;
  /**
   * Attachments draws from this and holdsNothing counts with it, so the lists and the note about
   * no records agree on what is empty.
   */
  readonly entries: (state: State) => readonly E[];
  /**
   * Becomes the React key of the row, so it must be unique within its list.
   */
  readonly id: (entry: E) => string;
  readonly name: (entry: E) => string;
  /**
   * Called from the callback that is handed to `ask`, not by the swipe itself.
   */
  readonly remove: (app: App, entry: E) => void;
  /** The entry's picture, which stands in its row and opens large. */
  readonly src?: (entry: E) => string;
  /**
   * Gives the small picture the class `ink` and goes along to the dialog with the picture.
   */
  readonly ink?: boolean;
  /** Stands in the place of the row with the picture. */
  readonly Row?: ComponentType<{readonly entry: E}>;
}
/**
 * Lets rows for different kinds of entries stand in one array. Each row is still checked against
 * its own entry type where it is written; afterwards the type is `never`, so code that handles the
 * rows can only pass a row's entries back to the functions of that same row.
 */
const list = <E,>(row: AttachmentList<E>) => row as unknown as AttachmentList<never>;
const LISTS = [
  list({
    title: 'Signatures',
    entries: state => state.signatures.attachments,
    id: ({key}) => key,
    name: ({key}) => key,
    src: ({imageSrc}) => imageSrc,
    ink: true,
    remove: (app, {key}) => deleteSignature(app, key),
  }),
  list({
    title: 'Signatures',
    entries: state => state.customFormSignature.prFormsSignature,
    // Joined from both ids, in the same way as for the chips in CustomSignaturePanel: form 12 with
    // signature 3 gives 12/3.
    id: ({formId, signatureId}) => `${formId}/${signatureId}`,
    // The words of the parent's name are capitalized and joined without blanks. The fallback keeps
    // `split` from failing where there is no parent name. With the name Refusal and seq 2, the
    // label ends in _Refusal_2.
    name: ({__parentName, __name, seq}) => `CustomSignatures_${(__parentName ?? '').split(' ').map(capitalize).join('')}_${__name}_${seq}`,
    // The record holds bare base64, so the prefix that makes it an image address is added here.
    // The standard signatures above bring a complete `imageSrc`.
    src: ({signature}) => `data:image/png;base64,${signature}`,
    ink: true,
    remove: deleteCustomSignature,
  }),
  list({
    title: 'Camera Attachments',
    entries: state => state.cameraAttachments.cameraAttachments,
    id: ({id}) => id,
    // A photo named Scene in a category named Vehicle reads "Scene, Vehicle"; without a category
    // it is just "Scene".
    name: ({name, category}) => (category ? `${name}, ${category.name}` : name),
    src: ({data, fileExtension}) => `data:image/${fileExtension};base64,${data}`,
    remove: (app, photo) => void deletePhoto(app, photo),
  }),
  list({
    title: 'ECG Waveform Attachments',
    entries: state => state.ekgImport.reportAttachments,
    id: ({id}) => id,
    // With `||` an empty description falls back to the name as well, which `??` would not do.
    name: ({description, name}) => description || name,
    remove: ({put}, {id}) => put(ekgImport.do.DELETE_REPORT_ATTACHMENT(id)),
    Row: ReportAttachmentItem,
  }),
];

/**
 * Gets from hooks what the table cannot get for itself, as it stands outside of any component, and
 * passes it to the functions of the row.
 */
function Add({button}: {readonly button: AddButton}) {
  const {label, Icon, show, disabled, note, press} = button;
  const app = useApp();
  const go = useGo();
  const online = useOnline();
  const isShown = useValue(state => show?.(state, online) ?? true);
  const isDisabled = useValue(state => disabled?.(state) ?? false);
  return (
    isShown && (
      <>
        <button type="button" className="button" disabled={isDisabled} onClick={() => press(app, go)}>
          <Icon className="icon" />
          {label}
        </button>
        {note && <small>{note}</small>}
      </>
    )
  );
}

/**
 * Draws nothing while its list is empty, not even the title.
 */
function Attachments({row, onOpen}: {readonly row: AttachmentList<never>; readonly onOpen: (picture: Picture) => void}) {
  const {title, entries, id, name, remove, src, ink, Row} = row;
  const app = useApp();
  const held = useValue(entries);
  return (
    held.length > 0 && (
      <section>
        <h2 className="section-title">{title}</h2>
        <ul className="list" {...phiMark(true)}>
          {held.map(entry => {
            // One label serves as the name of the swipe row, the text beside the picture and the
            // title of the dialog.
            const label = name(entry);
            // A kind without `src`, such as the ECG waveforms, gets an empty address here. It is
            // not used, because such a kind brings its own Row and so has no button that opens the
            // picture.
            const picture = {src: src?.(entry) ?? '', title: label, ink};
            return (
              <SwipeRow
                key={id(entry)}
                label={text('common.buttons.Delete')}
                name={label}
                onAction={() => app.put(ask('deleteAttachment', () => remove(app, entry), 'Cancel', 'Ok'))}
              >
                {Row ? (
                  <Row entry={entry} />
                ) : (
                  <button type="button" className="row" onClick={() => onOpen(picture)}>
                    <img className={ink ? 'ink' : undefined} src={picture.src} alt="" />
                    <span>{breakable(label)}</span>
                  </button>
                )}
              </SwipeRow>
            );
          })}
        </ul>
      </section>
    )
  );
}

/**
 * Goes through all the lists, so the note about no records appears once for the page and not under
 * each title.
 */
const holdsNothing = (state: State) => LISTS.every(({entries}) => entries(state).length === 0);

/** All that is attached to the report, and the ways to add more. */
export default function AttachmentsPage() {
  const {put} = useApp();
  const isShown = useValue(state => state.signatures.showAttachments);
  const isEmpty = useValue(holdsNothing);
  // Undefined while no picture is open; closing the dialog sets it back.
  const [picture, setPicture] = useState<Picture>();
  // Hide puts both in one batch: the flag is taken back together with SAVE_SIGNATURES_PCR.
  const {SHOW_ATTACHMENTS, SAVE_SIGNATURES_PCR} = signatures.do;
  // Brings the lists up on each visit, even if Hide was pressed on the one before. `void` is
  // needed because an effect may return nothing but a clean-up function.
  useEffect(() => void put(SHOW_ATTACHMENTS(true)), [put, SHOW_ATTACHMENTS]);
  return (
    <div className="page" id="AttachmentsPage">
      <header>
        <PcrTitleHeader />
        <Toolbar title="Attachments" />
      </header>
      <main className="content attachments">
        <section>
          <h2 className="section-title">Select what you want to add to the chart</h2>
          {BUTTONS.map(button => (
            <Add key={button.label} button={button} />
          ))}
          <button type="button" className="button" onClick={() => put(SHOW_ATTACHMENTS(true))}>
            <Eye className="icon" />
            Display Attachments
          </button>
          <button type="button" className="button" onClick={() => put(batch([SHOW_ATTACHMENTS(false), SAVE_SIGNATURES_PCR()]))}>
            <EyeOff className="icon" />
            Hide
          </button>
        </section>
        {isShown && (
          <div>
            {LISTS.map((row, n) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: two lists have one title, and their order is fixed
              <Attachments key={n} row={row} onOpen={setPicture} />
            ))}
            {isEmpty && <p className="empty">{text('common.NoRecordsFound')}</p>}
          </div>
        )}
      </main>
      {picture && <PictureDialog {...picture} onClose={() => setPicture(undefined)} />}
    </div>
  );
}
