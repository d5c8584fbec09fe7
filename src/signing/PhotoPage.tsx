/*
 * Shows the picture that was just taken, with fields for its details, and saves it or takes
 * another in its place. The picture stands in the state and not in the component, so a save that
 * fails after the crew has left can still bring it up again. On the way out a question comes first
 * if the picture is unsaved, and dropPhoto runs when the page is left.
 */
import Camera from 'lucide-react/icons/camera';
import {useState} from 'react';
import {FieldGrid} from '../controls/rows/FormFields';
import {BackButton, Toolbar} from '../controls/Toolbar';
import {PcrTitleHeader} from '../platform/frame/PcrTitleHeader';
import {pathShown, useGo, useLeave} from '../platform/navigation';
import {phiMark} from '../platform/PhiLabel';
import {AppRoutes, TabRoutes} from '../platform/routes';
import {useApp, useValue} from '../platform/useApp';
import {useGuard} from '../platform/useGuard';
import {text} from '../resources/text';
import {asking} from './ask';
import {dropPhoto, photoFields, photoForm, savePhoto, showPhoto, takePicture} from './cameraAttachments';
import './photo.css';

/** The picture just taken, with room for its details. */
export default function PhotoPage() {
  const app = useApp();
  const go = useGo();
  const image = useValue(state => state.cameraAttachments.image);
  const [saving, setSaving] = useState(false);
  // The picture is read from the state at the moment of leaving, not from the last drawing of the
  // page. During a save there is no question, because the picture is already being stored.
  useGuard(leave => (app.state().cameraAttachments.image && !saving ? asking('unsavedPhoto', leave) : undefined));
  useLeave(() => dropPhoto(app));
  const back = () => go(TabRoutes.ATTACHMENT_TAB);
  // The page may have been left before the picture is ready, or found impossible to store.
  const take = async () => {
    if (await takePicture(app)) showPhoto(app, go);
  };
  const save = async () => {
    // Comes before the wait, so the Save button is locked and a second press cannot store the
    // picture twice.
    setSaving(true);
    const isSaved = await savePhoto(app);
    setSaving(false);
    // Asked only after the wait, since the crew may have moved on meanwhile. Saved and still here
    // goes back to the attachments; failed and elsewhere opens the picture again. Failed and still
    // here stays on the page, and saved and elsewhere leaves the crew alone.
    const isShown = pathShown() === AppRoutes.CAMERA_ATTACHMENTS_ROUTE;
    if (isSaved && isShown) back();
    if (!isSaved && !isShown) showPhoto(app, go);
  };
  return (
    <div className="page" id="CameraAttachmentsPage">
      <header>
        <PcrTitleHeader />
        <Toolbar title="Camera Attachments" start={<BackButton testId="Back" onClick={back} />} />
      </header>
      <main className="content photo">
        <section>
          <h2 className="section-title">Image Preview</h2>
          {image && <img src={`data:image/${image.format};base64,${image.base64String}`} alt="Just taken" {...phiMark(true)} />}
        </section>
        <section>
          <h2 className="section-title">Add details</h2>
          <FieldGrid form={photoForm} rows={photoFields} />
          <div className="buttons">
            <button type="button" className="button" onClick={() => void take()}>
              <Camera className="icon" />
              {image ? 'Retake' : 'Camera'}
            </button>
            <button type="button" className="button primary" disabled={!image || saving} onClick={() => void save()}>
              {text('common.buttons.Save')}
            </button>
          </div>
        </section>
      </main>
    </div>
  );
}
