import {useState} from 'react';
import {PictureDialog} from '../controls/PictureDialog';
import {Spinner} from '../controls/Spinner';
import {text} from '../resources/text';
import './reportPicture.css';

interface ReportPictureProps {
  /** As Base64; empty while it is on its way. */
  readonly data: string | null | undefined;
  readonly isUnavailable: boolean | undefined;
  readonly title: string;
}
/** What a monitor printed; a tap shows it on the whole screen. */
export function ReportPicture({data, isUnavailable, title}: ReportPictureProps) {
  const [isLarge, setLarge] = useState(false);
  if (!data)
    return <div className="preview">{isUnavailable ? text('ekg.previewUnavailable') : <Spinner inline label="Loading the report" />}</div>;
  const src = `data:image/png;base64,${data}`;
  return (
    <>
      <button type="button" className="preview" onClick={() => setLarge(true)}>
        <img src={src} alt={title} />
      </button>
      {isLarge && <PictureDialog src={src} title={title} onClose={() => setLarge(false)} />}
    </>
  );
}
