import {FormGroups, type Groups} from '../controls/rows/FormFields';
import {ToolbarButton} from '../controls/Toolbar';
import type {Creator} from '../platform/slice';
import {type App, useApp} from '../platform/useApp';
import {text} from '../resources/text';
import {ReportPage, type ReportPageProps} from './ReportPage';
import {useSaved} from './useSaved';

interface SectionPageProps extends Omit<ReportPageProps, 'end' | 'children'>, Partial<Pick<ReportPageProps, 'children'>> {
  /** Outside the component, so that they stay the same. */
  readonly groups: Groups;
  /** Said by Save once all is stored. */
  readonly saved: string;
  /** For a section that its setters alone don't store. */
  readonly save?: Creator<[]>;
  /** What else Save does, such as adding a form's record to its list; false when that can't be, which it tells itself. */
  readonly add?: (app: App) => boolean;
}
/** The page of a section: groups of rows, each change stored at once. What else it shows stands above them. */
export function SectionPage({groups, saved, save, add, children, ...page}: SectionPageProps) {
  const app = useApp();
  const [tellSaved, toast] = useSaved(saved);
  const onSave = () => {
    if (save) app.put(save());
    if (!add || add(app)) tellSaved();
  };
  return (
    <ReportPage {...page} end={<ToolbarButton label={text('common.buttons.Save')} testId="Save" onClick={onSave} />}>
      {children}
      <FormGroups groups={groups} />
      {toast}
    </ReportPage>
  );
}
