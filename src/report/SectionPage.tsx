import {type ReactNode, useEffect} from 'react';
import {FieldGrid, FormFields} from '../controls/FormFields';
import {type Group, isCardList, isFold, isRowShown, noteGroups} from '../controls/formField';
import {ScrollToTopButton} from '../controls/ScrollToTopButton';
import {PageHeader} from '../platform/frame/PageHeader';
import {PcrTitleHeader} from '../platform/frame/PcrTitleHeader';
import {useGo} from '../platform/navigation';
import {TabRoutes} from '../platform/routes';
import type {Creator} from '../platform/slice';
import {useApp, useValue} from '../platform/useApp';
import {text} from '../resources/text';
import {useSaved} from './useSaved';

interface SectionPageProps {
  readonly id: string;
  readonly title: string;
  /** Outside the component, so that they stay the same. */
  readonly groups: readonly Group<never>[];
  /** Said by Save once all is stored. */
  readonly saved: string;
  /** For a section that its setters alone don't store. */
  readonly save?: Creator<[]>;
  /** Stands above the groups. */
  readonly children?: ReactNode;
}
/** The page of a section: groups of rows, each change stored at once. */
export function SectionPage({id, title, groups, saved, save, children}: SectionPageProps) {
  const app = useApp();
  const go = useGo();
  const [tellSaved, toast] = useSaved(saved);
  useEffect(() => noteGroups(app, groups), [app, groups]);
  return (
    <div className="page" id={id}>
      <header>
        <PcrTitleHeader />
        <PageHeader
          title={title}
          isBackButton
          prevLabel={text('common.buttons.Back')}
          prevOnClick={() => go(TabRoutes.CHART_ROUTE)}
          nextLabel={text('common.buttons.Save')}
          nextOnClick={() => {
            if (save) app.put(save());
            tellSaved();
          }}
        />
      </header>
      <main className="content">
        {children}
        {groups.map(group => (
          <Section key={keyOf(group)} group={group} />
        ))}
      </main>
      <ScrollToTopButton />
      {toast}
    </div>
  );
}
const keyOf = ({title, rows: [first]}: Group<never>) => {
  if (title || !first) return title;
  if (isFold(first)) return first.testId;
  return isCardList(first) ? first.name : first.field;
};

/** Its title goes with its last field. */
function Section({group}: {readonly group: Group<never>}) {
  const {title, form, rows} = group;
  const shown = useValue(state => rows.some(row => isRowShown(state, form, row)));
  if (!shown) return null;
  const isList = rows.every(row => 'control' in row && row.control === 'times');
  return (
    <section className="section">
      {title && <h2 className="section-title">{title}</h2>}
      {isList ? (
        <div className="list">
          <FormFields {...group} />
        </div>
      ) : (
        <FieldGrid {...group} />
      )}
    </section>
  );
}
