/*
 * Lays out the examination of one assessment and leads through its exams. The selected exam in the
 * store decides the content, while the device decides the frame: a single column with buttons
 * below, a tablet with the list of exams, or that list with a second pane beside. Going back first
 * closes what is open in the store and leaves the page only when nothing is left to close.
 * Clearing, defaults, completion and the summary work on the body survey in the store; leaving the
 * page puts `leftPage`.
 */
import './BodyAssessmentPage.css';
import CirclePlus from 'lucide-react/icons/circle-plus';
import Info from 'lucide-react/icons/info';
import {type ReactNode, useLayoutEffect, useRef, useState} from 'react';
import {ToolbarButton} from '../controls/Toolbar';
import {useGo, useLeave, usePassed} from '../platform/navigation';
import {TabRoutes} from '../platform/routes';
import {batch} from '../platform/slice';
import {Toast} from '../platform/Toast';
import {type App, useApp, useValue} from '../platform/useApp';
import {useDeviceLayout} from '../platform/useDeviceLayout';
import {ReportHeader} from '../report/ReportPage';
import {text} from '../resources/text';
import {additionalAssessments} from './additionalAssessments';
import {BodyAssessmentExamBar} from './BodyAssessmentExamBar';
import {BodySurveyContent} from './BodySurveyContent';
import {AdditionalBurnInformationForm, BurnsRuleOfNinesView, BurnsSurfaceAreaSummary, BurnsTbsaView} from './BurnsViews';
import {BODY_SELECTION_MODES, bodyAssessment, EXAMS, type ExamKey, shownLocations} from './bodyAssessment';
import {CHEST_LUNG_MODES} from './bodyDiagrams';
import {bodySurvey, leftPage} from './bodySurvey';
import {DrainsAndTubesForm} from './DrainsAndTubesForm';
import {asDefaultExamValues} from './defaultFindings';
import {AssessmentNarrativesSection} from './ExamComment';
import {ExamPicklistModal, ExamsPicklist} from './ExamsPicklist';
import {ask, examOf, examOfSetter, summaryCount} from './exams';
import {holdsFindings} from './findings';
import {ObstetricsContent} from './ObstetricsContent';
import {PresenceAbsenceSelector} from './PresenceAbsenceSelector';
import {canBeTurned, RotateDeviceNotice} from './RotateDeviceNotice';

/**
 * Short names for the actions used below; `empty` alone doesn't save, which is why clearing
 * batches it with `save`.
 */
const {CHANGE_BODY_SURVEY: change, SAVE_BODY_SURVEY_ASSESSMENT: save, RESET_BODY_SURVEY_VALUES: empty} = bodySurvey.do;
const {SET_TOAST_MESSAGE: tell, SET_SELECTED_EXAM: select, BODY_SELECTION_MODE: setMode} = bodyAssessment.do;

/** Out of the innermost thing that is open; false when that is the page. */
function stepBack({put, state}: App): boolean {
  // One snapshot for the whole step: the tests below, and the result at the end, see the state as
  // it was before the put.
  const {bodySurvey: survey, bodyAssessment: view} = state();
  // Ends the documenting of findings and gives up the parts they were about.
  const endFindings = {__selectedBodyParts: [], __documentFindings: false, __examinationInProgress: false};
  // Closes the enlarged region and sets the chest and lung view back to its first mode.
  const closeZoom = {__zoomedBodyPart: null, __enabledZoom: false, __selectedBodyPart: null, __chestLungMode: CHEST_LUNG_MODES[0]};
  // From another exam the way back leads to the body survey, by parts and with nothing open, not
  // to the page before.
  if (view.selectedExam !== EXAMS.BODY_SURVEY) {
    put(batch([change({...endFindings, ...closeZoom}), select(EXAMS.BODY_SURVEY), setMode(BODY_SELECTION_MODES.parts)]));
    return true;
  }
  if (survey.__documentFindings) {
    // The parts may belong to a region that was enlarged before their comment was written on its page.
    const isEnlarged = survey.__enabledZoom || survey.__selectedBodyParts.some(part => part.isZoomedPart);
    // `__enabledZoom` is kept or set again here, so from the findings of an enlarged part one step
    // leads to the region and the next to the whole body.
    put(change({...endFindings, __enabledZoom: isEnlarged}));
    return true;
  }
  if (survey.__enabledZoom) put(change({...endFindings, ...closeZoom}));
  // The value from before the put: true if a region has just been closed, false if there was
  // nothing to close and the page itself is to be left.
  return survey.__enabledZoom;
}

/**
 * Shared by the button bar and the page. The handlers read the state when they are pressed, so
 * they need no subscription and don't work with values of an older render.
 */
function useActions() {
  const app = useApp();
  const go = useGo();
  const {put, state} = app;
  const name = () => `Assessment ${state().bodySurvey.seq}`;
  return {
    clear: () => {
      const message = `${text('additionalAssessments.clearBodySurvey.message')}${state().bodySurvey.seq}?`;
      // Emptied and saved in one batch and in this order; saved first, the old findings would be
      // what is stored.
      ask(app, text('additionalAssessments.clearBodySurvey.header'), message, () => put(batch([empty(), save()])));
    },
    setDefaults: () =>
      ask(app, text('additionalAssessments.setDefaults.header'), text('additionalAssessments.setDefaults.message'), () => {
        // An empty list changes nothing but the notice. Otherwise the defaults replace the present
        // exam values and empty `examValuesPNNVs`, which is why it asks first. `__setDefaults`
        // then swaps the "Defaults" button for "Done" and makes `summarize` save.
        const examValues = asDefaultExamValues(state().options.bodySurveyOptions.assessmentDefaultOptions);
        if (examValues.length) put(change({examValues, examValuesPNNVs: [], __setDefaults: true}));
        else put(tell(text('additionalAssessments.notifications.noDefaults')));
      }),
    complete: () => {
      const message = `${text('additionalAssessments.completeAssessment.message')}${name()}`;
      ask(app, text('additionalAssessments.completeAssessment.header'), message, () => {
        // Saved before going, because leaving the page puts `leftPage`.
        put(save());
        go(TabRoutes.ADDITIONAL_ASSESSMENTS);
      });
    },
    summarize: () => {
      // Put in without a save, the usual findings would go with the page, and the summary would be empty.
      if (state().bodySurvey.__setDefaults) put(save());
      go(TabRoutes.ADDITIONAL_ASSESSMENT_SUMMARY);
      // Reads the state anew, so the selected assessment includes what the save above has changed.
      put(additionalAssessments.do.SET_SELECTED_ASSESSMENT(state().bodySurvey));
    },
  };
}
/** What can be done with the assessment as a whole. */
function ActionButtons({children}: {readonly children?: ReactNode}) {
  const {clear, setDefaults, complete} = useActions();
  // Decides which button is offered: "Defaults" as long as they are not put in, "Done" afterwards.
  const hasDefaults = useValue(({bodySurvey}) => bodySurvey.__setDefaults);
  // A selected part counts as something to clear, even before anything was found on it.
  const isEmpty = useValue(({bodySurvey}) => !holdsFindings(bodySurvey) && !bodySurvey.__selectedBodyParts.length);
  // "Clear" and "Defaults" act on the body survey, so they are left out for an exam that belongs
  // to the whole report. False while no exam is selected.
  const isReportWide = useValue(state => examOf(state.bodyAssessment.selectedExam)?.isReportWide ?? false);
  return (
    <footer className="footer-bar">
      <div className="buttons">
        {children}
        {!isReportWide && (
          <button type="button" className="button danger" disabled={isEmpty} onClick={clear}>
            {text('common.buttons.Clear')}
          </button>
        )}
        {!hasDefaults && !isReportWide && (
          <button type="button" className="button" onClick={setDefaults}>
            Defaults
          </button>
        )}
        {hasDefaults && (
          <button type="button" className="button primary" disabled={isEmpty} onClick={complete}>
            {text('common.buttons.Done')}
          </button>
        )}
      </div>
    </footer>
  );
}

/** `isBeside`: what belongs to the exam stands beside it. */
function ExamContent({exam, isBeside}: {readonly exam: ExamKey; readonly isBeside: boolean}) {
  const documents = useValue(state => state.bodySurvey.__documentFindings);
  // Keyed by the exam, so that changing from one exam to another starts a new selector and carries
  // no local state over.
  const selector = (
    <div className="content">
      <PresenceAbsenceSelector key={exam} showCommentsIcon={!isBeside} />
    </div>
  );
  // The record type demands an entry for each exam key: a new exam doesn't compile until it has
  // its content here.
  const contents: Readonly<Record<ExamKey, () => ReactNode>> = {
    // With a second pane the findings are documented there and the body stays in view; without one
    // the selector takes the place of the body.
    [EXAMS.BODY_SURVEY]: () => (documents && !isBeside ? selector : <BodySurveyContent isBeside={isBeside} />),
    [EXAMS.BURNS_RULE_OF_NINES]: () => <BurnsRuleOfNinesView isBeside={isBeside} />,
    [EXAMS.BURNS_TBSA]: () => <BurnsTbsaView isBeside={isBeside} />,
    [EXAMS.DRAINS_TUBES]: DrainsAndTubesForm,
    [EXAMS.OBSTETRICS]: ObstetricsContent,
    [EXAMS.NEURO_CONDITIONS]: () => selector,
    [EXAMS.MENTAL_CONDITIONS]: () => selector,
    [EXAMS.CARDIO_CONDITIONS]: () => selector,
  };
  return contents[exam]();
}

/** What belongs to the exam, on tablets held sideways. */
function SecondPane({exam}: {readonly exam: ExamKey}) {
  const beside = examOf(exam)?.beside;
  // Joined to a string, because two equal strings compare as equal while `map` makes a new array
  // each time. Places 12 and 15 give "12,15", which also serves as the key of the comments below.
  const places = useValue(state =>
    shownLocations(state)
      .map(({id}) => id)
      .join(),
  );
  const [writes, setWrites] = useState(false);
  // Only exams with findings beside them need a place first; burns and comments are shown without
  // one.
  const isEmpty = beside === 'findings' && !places;
  // Set during the render, so React renders again at once. Without it the next place selected
  // would open on its comments instead of its findings.
  if (isEmpty && writes) setWrites(false);
  // The order counts: the burn forms come first, then the hint to select a part, and what is left
  // needs a place or is the comment section of the exam.
  const pane = () => {
    if (beside === 'burnInformation') return <AdditionalBurnInformationForm />;
    if (beside === 'burnTotals')
      return (
        <>
          <BurnsSurfaceAreaSummary />
          <AdditionalBurnInformationForm />
        </>
      );
    if (isEmpty)
      return (
        <div className="empty" id="body-assessment-empty-section">
          <h2>Body Survey</h2>
          <p>{text('bodyAssessment.ExploreAndSelectBodyPartsToBegin')}</p>
        </div>
      );
    if (beside === 'comments') return <AssessmentNarrativesSection key={exam} />;
    // Keyed by the places, so selecting others starts a new comment section and doesn't keep the
    // text state of the former ones.
    if (writes) return <AssessmentNarrativesSection key={places} handleBackClick={() => setWrites(false)} />;
    return <PresenceAbsenceSelector handleCommentClick={() => setWrites(true)} />;
  };
  return (
    <section className="beside content" aria-label="Findings">
      {pane()}
    </section>
  );
}

/** Examines the patient, one exam after the other. */
export default function BodyAssessmentPage() {
  const app = useApp();
  const {put, state} = app;
  const {isMobile: isLow, isTablet, isTabletInLandscape: isBeside, orientation} = useDeviceLayout();
  // A low device counts as mobile only if it can be turned. Otherwise the notice to rotate it
  // would ask for something that can't be done, so it gets the normal layout.
  const isMobile = isLow && canBeTurned();
  const {selectedExam, toastMessage} = useValue(state => state.bodyAssessment);
  const seq = useValue(state => state.bodySurvey.seq);
  const count = useValue(summaryCount);
  // On phones the buttons for the whole assessment are hidden while findings of the body survey
  // are open. Other exams keep them, even if the flag is still set.
  const documents = useValue(state => state.bodySurvey.__documentFindings && state.bodyAssessment.selectedExam === EXAMS.BODY_SURVEY);
  const {summarize} = useActions();
  const exams = useRef<HTMLButtonElement>(null);
  const {setter} = usePassed<{readonly setter: string}>();
  // A layout effect, so that the exam is chosen before the browser paints; until then there is no
  // content. An exam found by the setter replaces the selected one, while the body survey is put
  // in only where none is selected.
  useLayoutEffect(() => {
    // An error of a field leads to its exam; whoever comes by an address has chosen none.
    const exam = setter && examOfSetter(setter);
    if (exam) put(select(exam.key));
    else if (!state().bodyAssessment.selectedExam) put(select(EXAMS.BODY_SURVEY));
  }, [setter, put, state]);
  useLeave(() => put(leftPage()));

  const summary = `Summary (${count})`;
  const isSideways = isMobile && orientation === 'landscape';
  // One element used by both the tablet and the phone frame. It is falsy until an exam is
  // selected, so `ExamContent` gets a valid key.
  const content = selectedExam && (
    <main>
      <BodyAssessmentExamBar showCommentIcon={!isBeside} />
      <ExamContent exam={selectedExam} isBeside={isBeside} />
      {toastMessage && (
        <Toast key={toastMessage} text={toastMessage} icon={<Info className="icon" />} duration={2000} onClose={() => put(tell(''))} />
      )}
    </main>
  );
  // On tablets the toolbar leads to the summary, since the exams are listed at the side; on phones
  // it opens the list of exams, and the summary moves to the bottom. A phone held sideways gets
  // neither, only the notice.
  return (
    <div className="page" id="BodyAssessmentPage">
      <ReportHeader
        title={`Assessment ${seq}`}
        back={() => stepBack(app) || history.back()}
        end={
          isTablet && !isMobile ? (
            <ToolbarButton label={summary} onClick={summarize} />
          ) : (
            !isSideways && (
              <ToolbarButton
                label="Exams"
                ref={exams}
                icon={<CirclePlus className="icon" />}
                onClick={() => put(bodyAssessment.do.SET_SHOW_EXAM_MODAL(true))}
              />
            )
          )
        }
      />
      {isSideways ? (
        <main className="content">
          <RotateDeviceNotice />
        </main>
      ) : isTablet ? (
        <div className="hub examination" id="body-assessment-tablet">
          <aside className="menu exams" aria-label="Exams">
            <ExamsPicklist />
            {!examOf(selectedExam)?.isReportWide && <ActionButtons />}
          </aside>
          {content}
          {isBeside && selectedExam && <SecondPane exam={selectedExam} />}
        </div>
      ) : (
        <>
          <div className="hub examination">{content}</div>
          {!documents && (
            <ActionButtons>
              <button type="button" className="button" onClick={summarize}>
                {summary}
              </button>
            </ActionButtons>
          )}
        </>
      )}
      <ExamPicklistModal anchor={exams} />
    </div>
  );
}
