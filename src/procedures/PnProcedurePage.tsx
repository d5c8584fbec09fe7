/*
 * Lets a reason be chosen for each procedure that wasn't done, with the procedures grouped in
 * accordion cards by category. The categories come from the options in the state, while the chosen
 * reasons are read with reasonOf and written with chooseReason. The time and the marks at the head
 * go through the form of pnProcedureProcedure instead.
 */
import {useEffect} from 'react';
import {AccordionCard} from '../controls/AccordionCard';
import {SingleSelect} from '../controls/choices/SingleSelect';
import {noteFilled} from '../controls/rows/formField';
import {useApp, useValue} from '../platform/useApp';
import type {PnProcedureOption, PnProcedureOptionCategory} from '../reference/optionLists';
import {EntryHead} from '../report/EntryHead';
import {EntryPage} from '../report/EntryPage';
import {mayLeave} from '../report/engine/untouched';
import {chooseReason, pnProcedureProcedure, reasonOf} from './pnProcedure';
import {leaveProcedure} from './procedure';

const {form, grid, own, title} = pnProcedureProcedure;
/**
 * The first group of the grid becomes the time at the head and the second the fields beside it, so
 * their order matters.
 */
const [time = [], marks = []] = grid;

function Reason({procedure}: {readonly procedure: PnProcedureOption}) {
  const app = useApp();
  // Every select follows its own reason, so a choice for one procedure gives the others no cause
  // to redraw as long as their reasons stay the same.
  const reason = useValue(state => reasonOf(state, procedure));
  return (
    <SingleSelect
      label={procedure.name ?? ''}
      testId={`Neg_${procedure.id}`}
      className="phone-wide"
      options={procedure.options}
      value={reason}
      onChange={chosen => chooseReason(app, procedure, chosen)}
    />
  );
}

function Category({category, categoryOptions}: PnProcedureOptionCategory) {
  // One reason is enough for the check mark: with three procedures and a reason for the second,
  // some stops there and gives true. A category without procedures is never marked.
  const documented = useValue(state => categoryOptions.some(procedure => reasonOf(state, procedure)));
  return (
    <AccordionCard
      heading={category}
      dataTestId={category}
      isCheckMark={documented}
      content={
        <div className="field-grid">
          {categoryOptions.map(procedure => (
            <Reason key={procedure.id} procedure={procedure} />
          ))}
        </div>
      }
    />
  );
}

function Entry() {
  const app = useApp();
  const categories = useValue(state => state.options.pnProcedureOptions.pertinentNegativeProcedureOptions);
  useEffect(() => noteFilled(app, form, grid.flat()), [app]);
  return (
    <>
      <EntryHead title="Add procedure details" form={form} time={time} fields={marks} />
      <section className="section">
        <h2 className="visually-hidden">Procedures</h2>
        {categories.map(category => (
          <Category key={category.category} {...category} />
        ))}
      </section>
    </>
  );
}

/** Procedures that were considered and not done. */
export default function PnProcedurePage() {
  const app = useApp();
  // Read anew for each question. While pertNegProcs is empty the page may be left at once, even if
  // the time or the marks are filled in; mayLeave is asked only when there is at least one item.
  const entry = () => form.record(app.state());
  return (
    <EntryPage
      id="PnProcedurePage"
      title={title}
      mayLeave={() => !entry().pertNegProcs.length || mayLeave(form.initial, entry(), own)}
      back={() => history.back()}
      onLeave={() => leaveProcedure(app, pnProcedureProcedure)}
    >
      <Entry />
    </EntryPage>
  );
}
