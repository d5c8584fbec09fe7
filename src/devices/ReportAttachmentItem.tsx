/*
 * Draws one attachment as a button that unfolds its picture. Opening it asks the store for the
 * image, and ReportPicture shows whatever the entry holds at each drawing.
 */
import ChevronDown from 'lucide-react/icons/chevron-down';
import ChevronUp from 'lucide-react/icons/chevron-up';
import {useState} from 'react';
import {useApp} from '../platform/useApp';
import {ekgImport, type ShownAttachment} from './ekgImport';
import {ReportPicture} from './ReportPicture';

/** A monitor's report among the attachments, with its picture under it. */
export function ReportAttachmentItem({entry}: {readonly entry: ShownAttachment}) {
  const {put} = useApp();
  const [isOpen, setOpen] = useState(false);
  const {id, description, name, data, isUnavailable} = entry;
  // An empty description falls back to the name too, which ?? would not do.
  const title = description || name;
  const Arrow = isOpen ? ChevronUp : ChevronDown;
  return (
    <div>
      <button
        type="button"
        className="row"
        aria-expanded={isOpen}
        onClick={() => {
          setOpen(!isOpen);
          // isOpen still has the value of this drawing, so the request goes out on opening and not
          // on closing. Every opening asks again.
          if (!isOpen) put(ekgImport.do.GET_REPORT_ATTACHMENT_IMAGE({reportId: Number(id)}));
        }}
      >
        <span>{title}</span>
        <Arrow className="icon" />
      </button>
      {isOpen && <ReportPicture data={data} isUnavailable={isUnavailable} title={title} />}
    </div>
  );
}
