/*
 * Draws the bar over an examination, which takes one of three forms. For the body survey it is a
 * dropdown of modes, for the rule of nines it opens a quick entry list, and for other exams it is
 * a plain heading. Label and count are derived from the selected exam, the mode and the selected
 * parts. Choosing a mode writes it to the store and drops what was open in the former mode.
 */
import {useState} from 'react';
import {batch} from '../platform/slice';
import {useApp, useValue} from '../platform/useApp';
import {text} from '../resources/text';
import {BurnsQuickEntry, BurnsQuickEntryHeader} from './BurnsQuickEntry';
import {BODY_SELECTION_MODES, type BodySelectionMode, bodyAssessment, EXAMS} from './bodyAssessment';
import {bodySurvey, showsExtremities} from './bodySurvey';
import {ExamCommentIcon} from './ExamComment';
import {examOf} from './exams';
import {type DropdownOption, MultiActionBar} from './MultiActionBar';
import {CustomBox} from './RolloverBox';

/**
 * Made once from the mode objects, so the option handed back in `actionHandler` is one of these
 * and can be taken as a `BodySelectionMode`.
 */
const MODES: readonly DropdownOption[] = Object.values(BODY_SELECTION_MODES);

/** Names the exam and counts what it is about. The body survey changes there to other places, burns are entered there by a list. */
export function BodyAssessmentExamBar({showCommentIcon}: {readonly showCommentIcon: boolean}) {
  const {put} = useApp();
  const [isOpen, setOpen] = useState(false);
  const {selectedExam, bodySelectionMode: mode} = useValue(state => state.bodyAssessment);
  const parts = useValue(state => state.bodySurvey.__selectedBodyParts);
  const last = useValue(state => state.bodySurvey.__selectedBodyPart);
  const hasExtremities = useValue(showsExtremities);
  // Counts the areas with a degree above 0: degrees 2, 0 and 3 give 2. An area set back to 0 is no
  // longer counted.
  const burned = useValue(({burns}) => Object.values(burns.burnsColorData).filter(degree => degree > 0).length);
  const exam = examOf(selectedExam);
  // Stands after the hooks, which have to run in the same order in each render.
  if (!exam) return null;

  const isSurvey = selectedExam === EXAMS.BODY_SURVEY;
  const isBurns = selectedExam === EXAMS.BURNS_RULE_OF_NINES;
  const isParts = isSurvey && mode.id === BODY_SELECTION_MODES.parts.id;
  const [part] = parts;
  // Several parts share one name; a lone part gives its own, unless the last one touched can be
  // enlarged, whose name then wins. With no part this may be undefined, and the label falls back
  // to the name of the mode.
  const partName = parts.length > 1 ? 'Body Group' : last?.hasZoom ? last.name : part?.name;
  // Undefined leaves out the box, while 0 is shown: a survey by parts with nothing selected reads
  // 0.
  const count = isParts ? parts.length : isBurns ? burned : undefined;
  // The mode and the resets go in one batch, so no render pairs the new mode with a zoom or an
  // open finding of the old one. `__selectedBodyParts` is not reset here.
  const choose = (mode: BodySelectionMode) => {
    setOpen(false);
    put(
      batch([
        bodyAssessment.do.BODY_SELECTION_MODE(mode),
        bodySurvey.do.CHANGE_BODY_SURVEY({
          __documentFindings: false,
          __examinationInProgress: false,
          __selectedBodyPart: null,
          __setZoomVisible: false,
        }),
      ]),
    );
  };
  return (
    <MultiActionBar
      id="BodyAssessmentExamBar"
      type={isSurvey ? 'dropdown' : isBurns ? 'tabletSupportModal' : 'heading'}
      label={(isParts && partName) || (isSurvey ? mode.name : exam.name)}
      isOpen={isOpen}
      onClose={() => setOpen(false)}
      {...((isSurvey || isBurns) && {showCaretIcon: true, onClick: () => setOpen(!isOpen)})}
      prefixContent={<CustomBox fill="dark-indigo">Exam</CustomBox>}
      suffixContent={count !== undefined && <CustomBox fill="steel-blue-gray">{count}</CustomBox>}
      otherContent={showCommentIcon && exam.comment && <ExamCommentIcon />}
      {...(isSurvey && {
        options: MODES.filter(({id}) => hasExtremities || id !== BODY_SELECTION_MODES.extremities.id),
        selectedOption: {...mode},
        // The bar knows its options only by their general type; the cast gives back the one they
        // had in `MODES`.
        actionHandler: option => choose(option as BodySelectionMode),
      })}
      {...(isBurns && {
        className: 'quick-entry',
        headerContent: <BurnsQuickEntryHeader />,
        content: <BurnsQuickEntry />,
        footerContent: (
          <button type="button" className="button plain" onClick={() => setOpen(false)}>
            {text('common.buttons.Close')}
          </button>
        ),
      })}
    />
  );
}
