/*
 * Lists the exams on offer and, below the body survey, the locations documented in it, each to be
 * opened or cleared. ExamsPicklist stands on the page by itself or inside ExamPicklistModal. What
 * a row shows is derived from the whole state, and its actions go through the helpers for exams
 * and locations. Clearing first passes through `ask`.
 */
import Check from 'lucide-react/icons/check';
import X from 'lucide-react/icons/x';
import type {RefObject} from 'react';
import {type App, useApp, useValue} from '../platform/useApp';
import {alertText, text} from '../resources/text';
import {bodyAssessment, EXAMS} from './bodyAssessment';
import {clearedLocations} from './bodySurvey';
import {ask, bodyLocations, chooseExam, clearExam, type Exam, offeredExams, openLocation} from './exams';
import {PopupTypeSwitch} from './MultiActionBar';

function askToClear(app: App, name: string, clear: () => void) {
  const {header, message} = alertText('additionalAssessments.clearExamFindings');
  // Nothing is put between message and name, so a space there has to come with the message text.
  ask(app, header, `${message}${name} ?`, clear);
}

interface RowProps {
  readonly name: string;
  readonly isCurrent?: boolean;
  /**
   * Brings the clear button; the check mark needs `hasCheck` as well. Locations leave that out,
   * since they are listed only when documented.
   */
  readonly isDocumented: boolean;
  /** A check mark tells what its place doesn't. */
  readonly hasCheck?: boolean;
  readonly onOpen: () => void;
  readonly onClear: () => void;
}
/**
 * Two buttons side by side, because a button must not contain another. `data-selected` is
 * undefined rather than false, which removes the attribute; "false" would still match a selector
 * that only asks for its presence.
 */
const Row = ({name, isCurrent, isDocumented, hasCheck, onOpen, onClear}: RowProps) => (
  <div className="crossed" data-selected={isCurrent || undefined}>
    <button type="button" className="row" aria-current={isCurrent} onClick={onOpen}>
      <span>{name}</span>
      {hasCheck && isDocumented && <Check className="icon" data-status="complete" role="img" aria-label="Documented" />}
    </button>
    {isDocumented && (
      <button type="button" className="icon-button" aria-label={`Clear ${name}`} onClick={onClear}>
        <X className="icon" />
      </button>
    )}
  </div>
);

/** All exams, with what they hold, and the places that the body survey has documented. */
export function ExamsPicklist() {
  // The handlers get the app itself, so a confirmed clearing of a location works on the survey as
  // it is then, not as it was when the question appeared.
  const app = useApp();
  // Follows the whole state, because `offeredExams`, `holdsData` and `bodyLocations` are each
  // given all of it.
  const state = useValue(state => state);
  const {selectedExam} = state.bodyAssessment;
  const clear = (exam: Exam) => {
    // The cross is part of its row.
    chooseExam(app, exam);
    // The exam has been chosen before the question is asked, so declining leaves its findings in
    // place but not the earlier selection.
    askToClear(app, exam.name, () => clearExam(app, exam));
  };
  return (
    <ul className="list">
      {offeredExams(state).map(exam => (
        <li key={exam.key}>
          <Row
            name={exam.name}
            isCurrent={exam.key === selectedExam}
            isDocumented={exam.holdsData(state)}
            hasCheck
            onOpen={() => chooseExam(app, exam)}
            onClear={() => clear(exam)}
          />
          {exam.key === EXAMS.BODY_SURVEY && (
            <ul>
              {bodyLocations(state).map(location => (
                <li key={location.id}>
                  <Row
                    name={location.name}
                    isDocumented
                    onOpen={() => openLocation(app, location)}
                    onClear={() => askToClear(app, location.name, () => app.put(clearedLocations(app.state().bodySurvey, location)))}
                  />
                </li>
              ))}
            </ul>
          )}
        </li>
      ))}
    </ul>
  );
}

/** The same over the page, where it has no room beside the exam. */
export function ExamPicklistModal({anchor}: {readonly anchor: RefObject<HTMLElement | null>}) {
  const {put} = useApp();
  const isOpen = useValue(state => state.bodyAssessment.showExamModal);
  // Used by the Cancel button and by the popup's own closing, so both end in the same flag of the
  // store.
  const close = () => put(bodyAssessment.do.SET_SHOW_EXAM_MODAL(false));
  return (
    <PopupTypeSwitch
      type="tabletSupportModal"
      className="exams"
      label="Add or Modify Exams"
      isOpen={isOpen}
      onClose={close}
      anchor={anchor}
      headerContent={<h2>Add or Modify Exams</h2>}
      content={<ExamsPicklist />}
      footerContent={
        <button type="button" className="button plain" onClick={close}>
          {text('common.buttons.Cancel')}
        </button>
      }
    />
  );
}
