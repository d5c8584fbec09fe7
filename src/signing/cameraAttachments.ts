import {type Form, type FormField, rowsOf} from '../controls/rows/formField';
import {device, type Photo} from '../platform/device';
import {showAlert} from '../platform/failures';
import {reasonToStay} from '../platform/guards';
import {Logger} from '../platform/logger';
import {type PcrDocument, PcrStore} from '../platform/pcrStore';
import {randomKey} from '../platform/randomKey';
import {performWithMutexHOG} from '../platform/reportLock';
import {AppRoutes} from '../platform/routes';
import {batch, slice} from '../platform/slice';
import {type App, watcher} from '../platform/store';
import {noOption, type PicklistOption} from '../reference/picklistOption';
import {home, openReportId} from '../report/engine/home';
import {entrySection, type Section} from '../report/engine/section';
import {alertText, text as said} from '../resources/text';
import type {State} from '../state';
import {tell} from './ask';

const LIMIT = 5;

/** A photo of the report. */
export interface FileAttachment {
  /** Only of those that the crew gave no name. */
  readonly index?: number;
  readonly fileExtension: string;
  /** The picture as Base64. */
  readonly data: string;
  readonly category: PicklistOption | null;
  readonly name: string;
  readonly uploadedDt: string;
  readonly id: string;
}
type Photos = readonly FileAttachment[];

const initial = {
  /** The picture just taken. Its id stays with it, so that it is stored once however often Save is pressed. */
  image: null as (Photo & {readonly id: string}) | null,
  name: '',
  category: noOption,
  cameraAttachments: [] as Photos,
  disableCameraButton: true,
};
export const cameraAttachments = slice('cameraAttachments', initial, e => ({
  SET_CAMERA_ATTACHMENTS_LIST: e.set('cameraAttachments', ({cameraAttachments}) => ({
    disableCameraButton: cameraAttachments.length >= LIMIT,
  })),
  RESET_STATE: e.reset(),
}));
const {SET_IMAGE, SET_NAME, SET_CATEGORY, SET_CAMERA_ATTACHMENTS_LIST} = cameraAttachments.do;

const {text, single} = rowsOf(cameraAttachments);
export const photoForm: Form<typeof initial> = {initial, record: state => state.cameraAttachments};
export const photoFields: readonly FormField<typeof initial>[] = [
  text('name', 'Name', {phi: true, wide: 'phone-wide'}),
  single('category', 'Category', {options: state => state.options.cameraAttachmentsOptions.categoryOptions, wide: 'phone-wide'}),
];

/** Opens the camera: call it in answer to a tap. True when there is a picture to look at. */
export async function takePicture({put, state}: App): Promise<boolean> {
  const pcrId = openReportId(state());
  let photo: Photo | undefined;
  try {
    photo = await device.takePhoto();
  } catch (error) {
    Logger.errorObj('Taking a photo', error);
    put(showAlert(alertText('attachments.noPicture')));
  }
  // The next patient's chart may be open by now.
  if (!photo || !pcrId || openReportId(state()) !== pcrId) return false;
  put(SET_IMAGE({...photo, id: String(randomKey())}));
  return true;
}

/** Shows the picture that waits to be saved. One that is ready while the crew has something unfinished on the screen goes on waiting. */
export function showPhoto({state}: App, go: (path: string) => void) {
  if (state().cameraAttachments.image && !reasonToStay()) go(AppRoutes.CAMERA_ATTACHMENTS_ROUTE);
}

/** Gives up the picture that waits to be saved. */
export const dropPhoto = ({put}: App) => put(batch([SET_IMAGE(null), SET_NAME(''), SET_CATEGORY(null)]));

/**
 * Changes the photos of the open report and gives them as stored; what prevents it is told under `refusal`. Tried once:
 * a photo that is too large for the device must not hold up what is typed after it.
 */
async function changePhotos({put, state}: App, refusal: string, change: (photos: Photos) => Photos): Promise<Photos | undefined> {
  const at = state();
  const pcrId = openReportId(at);
  let stored: Photos | undefined;
  let reason = said('chart.notChanged');
  await performWithMutexHOG('changePhotos', async () => {
    let changed: Photos | undefined;
    const isHere = await new PcrStore(at.user.serviceId).changePCR(pcrId, report => {
      changed = change(photosOf(report));
      return {...report, _fileAttachments: changed};
    });
    if (!isHere) reason = said('chart.gone.message');
    stored = changed;
    if (stored && openReportId(state()) === pcrId) put(SET_CAMERA_ATTACHMENTS_LIST(stored));
  });
  if (!stored) put(tell(refusal, reason));
  return stored;
}
const photosOf = ({_fileAttachments}: Partial<PcrDocument>) => (_fileAttachments ?? []) as Photos;
/** Names a photo by its id: its name may be the patient's. `at`: as it was when the crew asked for it. */
const log = (at: State, photo: string, done: string) =>
  Logger.info(`${photo} PCR: ${openReportId(at)} ${done} by user: ${at.user.userId} in service: ${at.user.serviceId}`);

/** Adds the picture that waits to be saved. What can't be stored waits with its details; false then. */
export async function savePhoto(app: App): Promise<boolean> {
  const {put, state} = app;
  const at = state();
  const {image, name, category} = at.cameraAttachments;
  if (!image) return false;
  const {id, format: fileExtension, base64String: data} = image;
  log(at, `Attempting to attached image ${id} to`, 'saved');
  const stored = await changePhotos(app, said('attachments.notSaved'), photos => {
    if (photos.length >= LIMIT || photos.some(photo => photo.id === id)) return photos;
    const index = 1 + Math.max(0, ...photos.map(photo => photo.index ?? 0));
    const named = name ? {name: `${name}.${fileExtension}`} : {index, name: `Photo${index}.${fileExtension}`};
    return [...photos, {...named, fileExtension, data, category, uploadedDt: new Date().toISOString(), id}];
  });
  const waiting = state().cameraAttachments.image;
  if (stored?.some(photo => photo.id === id)) {
    log(at, `Successfully attached image ${id} to`, 'saved');
    // Another one may have been taken meanwhile.
    if (waiting === image) dropPhoto(app);
    return true;
  }
  if (stored) put(tell(said('attachments.notSaved'), `The chart has ${LIMIT} photos already.`));
  // The page may have been left while it was being stored.
  if (!waiting && openReportId(state()) === openReportId(at)) put(batch([SET_IMAGE(image), SET_NAME(name), SET_CATEGORY(category)]));
  return false;
}
export async function deletePhoto(app: App, {id}: FileAttachment) {
  const at = app.state();
  const stored = await changePhotos(app, said('attachments.notDeleted'), photos => photos.filter(photo => photo.id !== id));
  if (stored) log(at, `Attachment: ${id} in`, 'deleted');
}

/** Each change of the photos stores itself. A picture that still waits when the chart is closed or uploaded is kept rather than lost. */
export const cameraAttachmentsSection: Section<typeof initial> = {
  ...entrySection(cameraAttachments)({
    reset: cameraAttachments.do.RESET_STATE,
    watchers: [watcher({name: 'keepPhoto', on: [home.do.FINISH_ENTRIES], run: app => void savePhoto(app)})],
  }),
  load: report => [SET_CAMERA_ATTACHMENTS_LIST(photosOf(report))],
};
