import Camera from 'lucide-react/icons/camera';
import {useState} from 'react';
import {FieldGrid} from '../controls/rows/FormFields';
import {BackButton, Toolbar} from '../controls/Toolbar';
import {PcrTitleHeader} from '../platform/frame/PcrTitleHeader';
import {useGo} from '../platform/navigation';
import {phiMark} from '../platform/PhiLabel';
import {AppRoutes, TabRoutes} from '../platform/routes';
import {useApp, useValue} from '../platform/useApp';
import {text} from '../resources/text';
import {photoFields, photoForm, savePhoto, takePicture} from './cameraAttachments';
import './photo.css';
import {photo, showPhoto} from './unsaved';
import {useUnsaved} from './useUnsaved';

/** The picture just taken, with room for its details. */
export default function PhotoPage() {
  const app = useApp();
  const go = useGo();
  const image = useValue(state => state.cameraAttachments.image);
  const [saving, setSaving] = useState(false);
  const isShown = () => location.pathname === AppRoutes.CAMERA_ATTACHMENTS_ROUTE;
  const [unsaved, leave] = useUnsaved({...photo, isUnsaved: state => !saving && photo.isUnsaved(state)});
  const back = () => go(TabRoutes.ATTACHMENT_TAB);
  /** Also when it is ready, or found impossible to store, only after the page was left. */
  const show = () => {
    if (!isShown() && app.state().cameraAttachments.image) showPhoto(app, go);
  };
  const take = async () => {
    if (await takePicture(app)) show();
  };
  const save = async () => {
    setSaving(true);
    const isSaved = await savePhoto(app);
    setSaving(false);
    if (!isSaved) show();
    else if (isShown()) back();
  };
  return (
    <div className="page" id="CameraAttachmentsPage">
      <header>
        <PcrTitleHeader unsaved={unsaved} />
        <Toolbar title="Camera Attachments" start={<BackButton testId="Back" onClick={() => leave(back)} />} />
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
