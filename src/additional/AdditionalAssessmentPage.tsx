/*
 * Lists the report's assessments, and begins or opens one. Tapping a row puts that assessment into
 * two slices and goes to its summary; its swipe action asks before it is deleted. The create
 * button begins at once while the list is empty; otherwise it first asks in a popover whether to
 * copy from the last one. Both ways end in `begin`, which resets the examination view, chooses the
 * body survey and goes to the examination.
 */
import './AdditionalAssessmentPage.css';
import {Popover} from '@base-ui/react/popover';
import CalendarDays from 'lucide-react/icons/calendar-days';
import ChevronRight from 'lucide-react/icons/chevron-right';
import CirclePlus from 'lucide-react/icons/circle-plus';
import {useRef, useState} from 'react';
import {SwipeRow} from '../controls/SwipeRow';
import {TwoLabelToggle} from '../controls/Switch';
import {BackButton, Toolbar, ToolbarButton} from '../controls/Toolbar';
import {formatShortDateTime} from '../platform/dateTime';
import {PcrTitleHeader} from '../platform/frame/PcrTitleHeader';
import {useGo} from '../platform/navigation';
import {TabRoutes} from '../platform/routes';
import {batch} from '../platform/slice';
import {useApp, useValue} from '../platform/useApp';
import {text} from '../resources/text';
import {additionalAssessments, beginAssessment} from './additionalAssessments';
import {bodyAssessment, EXAMS} from './bodyAssessment';
import {type AdditionalAssessment, bodySurvey} from './bodySurvey';
import {askToDeleteAssessment} from './exams';

/** The numbered assessments of the report. */
export default function AdditionalAssessmentPage() {
  const app = useApp();
  const {put} = app;
  const go = useGo();
  const surveys = useValue(state => state.additionalAssessments.bodySurveys);
  const [asks, setAsks] = useState(false);
  // The answer of the toggle, No while false. It matters when "Continue" is pressed: then either
  // the number of the last assessment or undefined is handed to `begin`.
  const [copies, setCopies] = useState(false);
  const create = useRef<HTMLButtonElement>(null);
  // A ref and not state: a second tap in the same render has to see the change at once, and
  // nothing drawn depends on it.
  const begins = useRef(false);
  // Undefined while the list is empty. That case skips the question, leaves out the popover and
  // shows the empty text instead.
  const last = surveys.at(-1);

  // The toggle goes back to No as well, or the next question would open with the Yes of the one
  // before.
  const closeQuestion = () => {
    setAsks(false);
    setCopies(false);
  };
  /** A second tap before its page is there begins no second one. */
  const begin = async (copied?: number) => {
    if (begins.current) return;
    begins.current = true;
    const isBegun = await beginAssessment(app, copied);
    // Released before the result is looked at, so that after a false result the button works
    // again.
    begins.current = false;
    closeQuestion();
    if (!isBegun) return;
    // Put before the page changes, so that the examination opens on the body survey and not on the
    // exam that was shown last.
    put(batch([bodyAssessment.do.RESET_BODY_ASSESSMENT_STATE(), bodyAssessment.do.SET_SELECTED_EXAM(EXAMS.BODY_SURVEY)]));
    go(TabRoutes.BODY_ASSESSMENT);
  };
  const open = (survey: AdditionalAssessment) => {
    // The summary page reads `state.bodySurvey`, so the tapped assessment has to be there before
    // going. Batched with the selection, so that both slices are about the same assessment.
    put(batch([additionalAssessments.do.SET_SELECTED_ASSESSMENT(survey), bodySurvey.do.SET_BODY_SURVEY(survey)]));
    go(TabRoutes.ADDITIONAL_ASSESSMENT_SUMMARY);
  };
  return (
    <div className="page" id="AdditionalAssessmentPage">
      <header>
        <PcrTitleHeader />
        <Toolbar
          title="Assessments"
          start={<BackButton testId="BackButton" onClick={() => go(TabRoutes.CHART_ROUTE)} />}
          end={
            <ToolbarButton
              ref={create}
              label="Create Assessment"
              compact
              testId="CreateAssessmentTablet"
              icon={<CirclePlus className="icon" />}
              onClick={() => (last ? setAsks(true) : void begin())}
            />
          }
        />
      </header>
      <main className="content">
        <ul className="list" id="additional-assessment-list">
          {surveys.map(survey => (
            <SwipeRow
              key={survey.seq}
              label={text('common.buttons.Delete')}
              name={`Assessment ${survey.seq}`}
              onAction={() => askToDeleteAssessment(app, survey.seq)}
            >
              <button type="button" className="row" onClick={() => open(survey)}>
                <b>Assessment {survey.seq}</b>
                <CalendarDays className="icon" />
                <span className="when">{survey.assessDt && formatShortDateTime(survey.assessDt)}</span>
                <ChevronRight className="icon" />
              </button>
            </SwipeRow>
          ))}
        </ul>
        {!last && <p className="empty">{text('additionalAssessments.none')}</p>}
      </main>
      {last && (
        <Popover.Root open={asks} onOpenChange={closeQuestion}>
          <Popover.Portal>
            <Popover.Positioner className="positioner" anchor={create} align="end" sideOffset={4} collisionPadding={8}>
              <Popover.Popup className="popover stack copy-question" id="popup-container" data-testid="copy-assessment-popup">
                <Popover.Title>Copy from Assessment {last.seq} ?</Popover.Title>
                <p>
                  ‘Yes’ {text('additionalAssessments.CopyAssessmentDescription')} {last.seq}
                </p>
                <TwoLabelToggle
                  leftLabel={text('common.buttons.No')}
                  rightLabel={text('common.buttons.Yes')}
                  isAirTemp
                  checked={copies}
                  onChange={setCopies}
                />
                <div className="buttons">
                  <button type="button" className="button" onClick={closeQuestion}>
                    {text('common.buttons.Cancel')}
                  </button>
                  <button type="button" className="button primary" onClick={() => void begin(copies ? last.seq : undefined)}>
                    Continue
                  </button>
                </div>
              </Popover.Popup>
            </Popover.Positioner>
          </Popover.Portal>
        </Popover.Root>
      )}
    </div>
  );
}
