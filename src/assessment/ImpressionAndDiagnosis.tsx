/*
 * Builds the Diagnosis segment from an acuity field, links to the findings lists and the outcome
 * group. One condition, isShown, decides both whether a single link appears and whether the block
 * of links appears at all.
 */
import ChevronRight from 'lucide-react/icons/chevron-right';
import CircleCheck from 'lucide-react/icons/circle-check';
import {Link} from 'wouter';
import {part} from '../controls/rows/FormFields';
import {group} from '../controls/rows/formField';
import {useValue} from '../platform/useApp';
import type {State} from '../state';
import {acuityField, diagnosisForm, type FindingList, findingLists, outcomeGroup} from './diagnosis';

/**
 * Values already found keep a list in sight even if it is no longer asked for, but a list without
 * options stays hidden in either case. Not asked, 2 values and 10 options: shown. Asked, 0
 * options: hidden.
 */
const isShown =
  ({isAsked, values, options}: FindingList) =>
  (state: State) =>
    (isAsked(state) || values(state.diagnosis).length > 0) && options(state).length > 0;
/** Leads to the page of a list; a check tells that something was found. */
function FindingRow({list}: {readonly list: FindingList}) {
  const shown = useValue(isShown(list));
  const filled = useValue(({diagnosis}) => list.values(diagnosis).length > 0);
  return (
    shown && (
      <li>
        <Link className="row" href={list.route} data-testid={list.testIds.row}>
          <span>
            <b>{list.title}</b>
          </span>
          {filled && <CircleCheck className="icon" data-status="complete" aria-label="Complete" />}
          <ChevronRight className="icon" data-testid="ChevronForward" />
        </Link>
      </li>
    )
  );
}
const FindingRows = () => (
  <ul className="list wide">
    {findingLists.map(list => (
      <FindingRow key={list.route} list={list} />
    ))}
  </ul>
);

export const diagnosisGroups = [
  [
    group({
      form: diagnosisForm,
      rows: [acuityField, part('findings', FindingRows, {show: state => findingLists.some(list => isShown(list)(state))})],
    }),
    outcomeGroup,
  ],
];
