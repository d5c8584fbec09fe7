/*
 * Shows what one assessment holds, read from `state.bodySurvey`: a numbered card for each exam
 * group and a last one for the exams shared by the report. It has a reading and an editing mode.
 * While editing, comments are written in place, findings are removed as chips, a pencil leads to
 * the exam's page, and a card or shared exam can be chosen for deletion. The choice and the
 * comment boxes are local state, so both are renewed whenever the mode changes or a deletion is
 * confirmed.
 */
import './AdditionalAssessmentSummaryPage.css';
import './presence.css';
import Check from 'lucide-react/icons/check';
import MessageSquareText from 'lucide-react/icons/message-square-text';
import Pencil from 'lucide-react/icons/pencil';
import {type ReactNode, useEffect, useState} from 'react';
import {ChipList} from '../controls/choices/ChipList';
import {DateTimePicker} from '../controls/fields/DateTimePicker';
import {PnnvTextArea} from '../controls/fields/PnnvTextArea';
import {deafToBounces} from '../controls/isBounce';
import {useGo} from '../platform/navigation';
import {phiMark} from '../platform/PhiLabel';
import {TabRoutes} from '../platform/routes';
import {type Action, batch} from '../platform/slice';
import {useApp, useValue} from '../platform/useApp';
import {useDeviceLayout} from '../platform/useDeviceLayout';
import {ReportPage} from '../report/ReportPage';
import {text} from '../resources/text';
import {type SummaryEntry, summaryEntries, withoutGroup} from './assessmentSummary';
import {BODY_SELECTION_MODES, bodyAssessment, type ExamGroup, examGroups} from './bodyAssessment';
import {bodySurvey, saved, showsExtremities, withoutFinding} from './bodySurvey';
import {ask, askToDeleteAssessment, chooseExam, clearExam, type Exam, examOf, exams, FINDINGS_LENGTH, offeredExams} from './exams';
import {type AssessmentFinding, NOT_PRESENT, PRESENT} from './findings';
import {canBeTurned, RotateDeviceNotice} from './RotateDeviceNotice';

/**
 * Both the title of the last card and the value in `Chosen.group` that stands for it. It is
 * compared in several places below, so a second spelling would break the choice.
 */
const OTHER = 'Other Exams';
/**
 * Taken from the full list, while the card shows what `offeredExams` lets through. Deleting the
 * whole card therefore also clears a shared exam that is not offered at the moment.
 */
const otherExams = exams.filter(({isReportWide}) => isReportWide);
/** How the findings of each segment are marked. */
const MARKS = {[PRESENT]: {className: 'present'}, [NOT_PRESENT]: {className: 'absent', color: 'var(--grey)'}};

/** The exam that a group's findings come from, as its page is to show it. */
const showing = ({exam, mode}: ExamGroup): readonly Action[] => [
  bodyAssessment.do.SET_SELECTED_EXAM(exam),
  ...(mode ? [bodyAssessment.do.BODY_SELECTION_MODE(mode)] : []),
];

interface EntryProps {
  readonly entry: SummaryEntry;
  readonly group: ExamGroup;
  /**
   * Turns the comment into a text box and gives the chips their remove button.
   */
  readonly edits: boolean;
}
/** What was found at one place, and the comment on it. */
function Entry({entry: {locationId, bodyPartName, examValues, findings}, group, edits}: EntryProps) {
  const {put, state} = useApp();
  // An entry without a body part name is called after its group, so that its comment box still has
  // a label.
  const name = bodyPartName || group.name;
  // `SET_COMMENTS` carries the text but no place. So the exam, its mode and the body part are
  // selected first, in a put of their own, and the comment follows. A group with a `location` of
  // its own needs no part selected.
  const write = (comments: string) => {
    // The name kept with the comment goes before the one worked out for display, so that writing
    // again doesn't rename the place.
    const part = {id: locationId, name: findings?.__locationName ?? name};
    put(batch([...showing(group), ...(group.location ? [] : [bodySurvey.do.SET_SELECTED_BODY_PARTS([part])])]));
    put(bodySurvey.do.SET_COMMENTS(comments));
  };
  return (
    <div className="exam-entry">
      {!group.location && bodyPartName && <h3>{bodyPartName}</h3>}
      {examValues.length > 0 && (
        <ChipList
          chips={examValues.map(value => ({value, id: value.customCommandFacId ?? value.id, name: value.name, ...MARKS[value.segmentId]}))}
          onRemove={edits ? ({value}) => put(withoutFinding(state().bodySurvey, value)) : undefined}
        />
      )}
      {findings && edits && (
        <PnnvTextArea label={`Comments, ${name}`} hidesLabel value={findings.comments} maxLength={FINDINGS_LENGTH} phi onChange={write} />
      )}
      {findings && !edits && (
        <p className="comment">
          <span className="dotted">
            <MessageSquareText className="icon" role="img" aria-label="Comments" />
          </span>
          <span {...phiMark(true)}>{findings.comments}</span>
        </p>
      )}
    </div>
  );
}

interface CardProps {
  readonly title: string;
  readonly isChosen: boolean;
  /** Chooses it for "Delete"; without it the summary is only read. */
  readonly onChoose?: (() => void) | undefined;
  /**
   * Given while editing; without it the card has no pencil.
   */
  readonly onEdit?: (() => void) | undefined;
  /**
   * Marks the card as empty in reading mode only: one that can be chosen is never marked, whatever
   * it holds.
   */
  readonly isEmpty?: boolean;
  readonly children?: ReactNode;
}
/**
 * The title carries the card's number, and the pencil's label drops it: "2 - Burns" would be
 * announced as "Edit Burns". The pattern takes off a single digit, so a tenth card would keep its
 * number in the label.
 */
const Card = ({title, isChosen, onChoose, onEdit, isEmpty, children}: CardProps) => (
  <section className="card" data-empty={(isEmpty && !onChoose) || undefined}>
    <div className="card-title">
      {onChoose ? (
        <label>
          {/* Pressed again it is given up, which radio buttons don't tell. */}
          <input className="radio" type="radio" name="exam" checked={isChosen} onChange={() => {}} onClick={onChoose} />
          <h2>{title}</h2>
        </label>
      ) : (
        <h2>{title}</h2>
      )}
      {onEdit && <EditButton name={title.replace(/^\d - /, '')} onClick={onEdit} />}
    </div>
    {children}
  </section>
);
const EditButton = ({name, onClick}: {readonly name: string; readonly onClick: () => void}) => (
  <button type="button" className="icon-button" aria-label={`Edit ${name}`} onClick={onClick}>
    <Pencil className="icon" />
  </button>
);

interface OtherExamsProps {
  /**
   * Also true for each exam when the card as a whole is chosen, so a tick doesn't prove that this
   * exam was picked by itself.
   */
  readonly isTicked: (exam: Exam) => boolean;
  /**
   * Missing in reading mode, which leaves out both the checkboxes and the pencils.
   */
  readonly onTick?: ((exam: Exam) => void) | undefined;
  readonly onEdit: (exam: Exam) => void;
}
/** The exams that all assessments of the report share. */
function OtherExams({isTicked, onTick, onEdit}: OtherExamsProps) {
  // The whole state, because `offeredExams` and each exam's `holdsData` are asked with it.
  const state = useValue(state => state);
  const offered = offeredExams(state).filter(({isReportWide}) => isReportWide);
  // With the whole card chosen each box is ticked and can't be pressed. The choice is then given
  // up at the card's title, not box by box.
  const areAllTicked = offered.every(isTicked);
  return (
    <ul className="other-exams">
      {offered.map(exam => {
        const {key, name} = exam;
        // Asked of the state and not of the choice: the name and the "Documented" mark tell what
        // is filled in, the box what is to be deleted.
        const isDocumented = exam.holdsData(state);
        const ticked = isTicked(exam);
        return (
          <li key={key} className="row">
            {onTick && (
              // biome-ignore lint/a11y/useSemanticElements: the box is drawn
              <button
                type="button"
                className="icon-button"
                role="checkbox"
                aria-checked={ticked}
                aria-label={`Choose ${name}`}
                disabled={areAllTicked}
                onClick={() => onTick(exam)}
              >
                <span className="checkbox" data-checked={ticked || undefined}>
                  <Check className="icon" />
                </span>
              </button>
            )}
            <span className={isDocumented ? undefined : 'none'}>{name}</span>
            {isDocumented && <Check className="icon" data-status="complete" role="img" aria-label="Documented" />}
            {onTick && <EditButton name={name} onClick={() => onEdit(exam)} />}
          </li>
        );
      })}
    </ul>
  );
}

/** What was chosen to be deleted: a group, or one of the other exams. */
interface Chosen {
  /**
   * The name of an exam group, or `OTHER` for the last card.
   */
  readonly group: string;
  /**
   * Set for a single shared exam, together with `OTHER` as its group. Without it the choice means
   * the whole card.
   */
  readonly exam?: Exam;
}
/**
 * The choice at the start, put back when a choice is given up, the mode changes or a deletion is
 * done.
 */
const nothing: Chosen = {group: ''};

/** All that one assessment documents, to read, to correct and to delete. */
export default function AdditionalAssessmentSummaryPage() {
  const app = useApp();
  const {put, state} = app;
  const go = useGo();
  const {isMobile, orientation} = useDeviceLayout();
  const survey = useValue(state => state.bodySurvey);
  const hasExtremities = useValue(showsExtremities);
  // Asks the same list that `deleteExam` clears, so the button is enabled for the whole card
  // exactly when one of those exams holds something.
  const holdsOther = useValue(state => otherExams.some(({holdsData}) => holdsData(state)));
  const [edits, setEdits] = useState(false);
  const [chosen, setChosen] = useState(nothing);
  const isChosenFilled = useValue(state => chosen.exam?.holdsData(state) ?? false);
  /** Comments that can be written: an emptied one keeps its box, so that it can be typed anew. */
  const [boxes, setBoxes] = useState<readonly AssessmentFinding[]>([]);
  useEffect(() => {
    // The way back leads to the whole body, not to the findings of no part.
    put(bodySurvey.do.CHANGE_BODY_SURVEY({__selectedBodyParts: [], __documentFindings: false}));
  }, [put]);

  // While editing, the boxes decide which comments are shown and the survey what is in them. If a
  // box was made for a comment "pale" and the survey no longer has a finding at that place, the
  // box stays with an empty text. `locationId` is what ties the two together.
  const findings = boxes.map(box => survey.findings.find(({locationId}) => locationId === box.locationId) ?? {...box, comments: ''});
  // Numbered before the filter, so a group keeps its number when the extremities are left out:
  // were they the third of four, the cards would read 1, 2 and 4. While editing, the entries come
  // from the boxes above instead of the stored findings.
  const groups = examGroups
    .map((group, n) => ({group, number: n + 1, entries: summaryEntries(edits ? {...survey, findings} : survey, group)}))
    .filter(({group}) => hasExtremities || group.mode !== BODY_SELECTION_MODES.extremities);
  // Used in both directions. The boxes are taken from the findings of this moment, so comments
  // emptied earlier get no box the next time.
  const edit = (next: boolean) => {
    setEdits(next);
    setChosen(nothing);
    setBoxes(survey.findings);
  };
  // Everything happens in the callback, so neither the state nor the page changes until
  // `chooseExam` calls it. The actions in `before` set the exam and mode of the card; those after
  // them let the page open on the overview, without zoom or open findings.
  const openExam = (exam: Exam | undefined, ...before: readonly Action[]) => {
    if (!exam) return;
    chooseExam(app, exam, () => {
      put(batch([...before, bodySurvey.do.SET_DOCUMENT_FINDING(false), bodySurvey.do.SET_ENABLE_ZOOM(false)]));
      go(TabRoutes.BODY_ASSESSMENT);
    });
  };
  // Undefined for the last card and for no choice. The next lines tell groups from shared exams by
  // this.
  const chosenGroup = groups.find(({group}) => group.name === chosen.group);
  // A group needs at least one entry, a single shared exam its own data, the whole last card data
  // in one of its exams. With nothing chosen it is false.
  const canDelete = chosenGroup ? chosenGroup.entries.length > 0 : chosen.exam ? isChosenFilled : chosen.group === OTHER && holdsOther;
  const deleteExam = () => {
    const name = chosen.exam?.name ?? chosen.group;
    // The name is followed by " exam", except for the last card, whose title already ends in
    // "Exams".
    const message = `${text('additionalAssessments.deleteExam.message')}${name}${name === OTHER ? '' : ' exam'} ?`;
    ask(app, text('additionalAssessments.deleteExam.header'), message, () => {
      // The state is read again when the question is answered, not when it was asked, so the group
      // is taken out of the present survey.
      if (chosenGroup) put(withoutGroup(state().bodySurvey, chosenGroup.group));
      else for (const exam of chosen.exam ? [chosen.exam] : otherExams) clearExam(app, exam);
      setChosen(nothing);
      // The boxes have to follow, or the deleted comments would stay on the page as empty boxes.
      setBoxes(state().bodySurvey.findings);
    });
  };
  // Undefined in reading mode, which makes the card read-only. A second press gives the card up.
  // If a single shared exam is chosen, pressing the title of its card widens the choice to the
  // whole card instead.
  const choosing = (group: string) => (edits ? () => setChosen(chosen.group === group && !chosen.exam ? nothing : {group}) : undefined);
  // Asked only of a small device that can be turned; others keep the summary even in landscape.
  const isSideways = isMobile && orientation === 'landscape' && canBeTurned();
  // Reading offers to delete the whole assessment, editing only what is chosen. The first one
  // leaves for the list afterwards, as this page's assessment is then gone.
  const foot = edits ? (
    <div className="buttons">
      <button type="button" className="button primary" onClick={() => edit(false)}>
        {text('common.buttons.Done')}
      </button>
      <button type="button" className="button danger" disabled={!canDelete} onClick={deleteExam}>
        {text('common.buttons.Delete')}
      </button>
    </div>
  ) : (
    <div className="buttons">
      <button
        type="button"
        className="button danger"
        onClick={() => askToDeleteAssessment(app, survey.seq, () => go(TabRoutes.ADDITIONAL_ASSESSMENTS))}
      >
        {text('common.buttons.Delete')}
      </button>
      <button type="button" className="button" onClick={() => edit(true)}>
        {text('common.buttons.Edit')}
      </button>
    </div>
  );
  return (
    <ReportPage
      id="additional-assessment-summary-page"
      title={`Assessment ${survey.seq}`}
      back={() => history.back()}
      foot={!isSideways && foot}
    >
      {isSideways ? (
        <RotateDeviceNotice />
      ) : (
        <>
          <div className="section-title">
            <h2>Summary</h2>
            <DateTimePicker
              label="MM/DD/YYYY mm:hh"
              hidesLabel
              value={survey.assessDt}
              clearable={false}
              onChange={assessDt => put(saved({assessDt, __bod: true}))}
            />
          </div>
          <div className="exam-groups" {...deafToBounces}>
            {groups.map(({group, number, entries}) => (
              <Card
                key={group.name}
                title={`${number} - ${group.name}`}
                isChosen={chosen.group === group.name}
                isEmpty={entries.length === 0}
                onChoose={choosing(group.name)}
                onEdit={edits ? () => openExam(examOf(group.exam), ...showing(group)) : undefined}
              >
                {entries.map(entry => (
                  <Entry key={entry.locationId} entry={entry} group={group} edits={edits} />
                ))}
              </Card>
            ))}
            <Card title={`${examGroups.length + 1} - ${OTHER}`} isChosen={chosen.group === OTHER} onChoose={choosing(OTHER)}>
              <OtherExams
                isTicked={exam => (chosen.exam ? chosen.exam === exam : chosen.group === OTHER && holdsOther)}
                onTick={edits ? exam => setChosen(chosen.exam === exam ? nothing : {group: OTHER, exam}) : undefined}
                onEdit={exam => openExam(exam)}
              />
            </Card>
          </div>
        </>
      )}
    </ReportPage>
  );
}
