import Camera from 'lucide-react/icons/camera';
import {useState} from 'react';
import {FieldGrid} from '../controls/FormFields';
import {BackButton, Toolbar} from '../controls/Toolbar';
import {PcrTitleHeader} from '../platform/frame/PcrTitleHeader';
import {useGo} from '../platform/navigation';
import {phiMark} from '../platform/PhiLabel';
import {AppRoutes, TabRoutes} from '../platform/routes';
import {useApp, useValue} from '../platform/useApp';
import {photoFields, photoForm, savePhoto, takePicture} from './cameraAttachments';
import './photo.css';

/** The picture just taken, with room for its details. */
export default function PhotoPage() {
  const app = useApp();
  const go = useGo();
  const image = useValue(state => state.cameraAttachments.image);
  const [saving, setSaving] = useState(false);
  const back = () => go(TabRoutes.ATTACHMENT_TAB);
  const save = async () => {
    setSaving(true);
    const isSaved = await savePhoto(app);
    setSaving(false);
    if (isSaved && location.pathname === AppRoutes.CAMERA_ATTACHMENTS_ROUTE) back();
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
            <button type="button" className="button" onClick={() => void takePicture(app)}>
              <Camera className="icon" />
              Camera
            </button>
            <button type="button" className="button primary" disabled={!image || saving} onClick={() => void save()}>
              Save
            </button>
          </div>
        </section>
      </main>
    </div>
  );
}
