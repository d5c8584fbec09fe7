/*
 * Draws the medical history page: a None button, chips of what is chosen, a grid of common
 * conditions and the two rows on where the history is known from. Which list of options the grid
 * offers, which field holds its picks and which action stores them all come from historyLayout, so
 * these three have to be taken from the same layout. While None is on, everything below its
 * heading is left out.
 */
import Check from 'lucide-react/icons/check';
import {deafToBounces} from '../controls/isBounce';
import {FieldGrid} from '../controls/rows/FormFields';
import {type Form, rowsOf} from '../controls/rows/formField';
import {useGo} from '../platform/navigation';
import {TabRoutes} from '../platform/routes';
import {useApp, useValue} from '../platform/useApp';
import {ReportPage} from '../report/ReportPage';
import {text} from '../resources/text';
import {MultiSelectButtons} from './ButtonGrid';
import {ChosenChips} from './ChoiceList';
import {openPanel} from './panels';
import {PatientPanel} from './patientInformation';
import {historyChoice, historyLayout, patientMedicalHistory} from './patientMedicalHistory';

const {multi, single} = rowsOf(patientMedicalHistory);
/**
 * The whole slice serves as the record of the form, so the first argument of each row below, such
 * as 'obtainedFrom', is a key of that slice.
 */
const form: Form<typeof patientMedicalHistory.initial> = {
  initial: patientMedicalHistory.initial,
  record: ({patientMedicalHistory}) => patientMedicalHistory,
};
/**
 * Built once, outside the component. The options are therefore given as functions of the state,
 * which pick up reference data that arrives later.
 */
const sources = [
  multi('obtainedFrom', 'Obtained From', {
    chips: true,
    wide: 'line',
    options: ({options}) => options.patientMedicalHistoryOptions.obtainedFromOptions,
  }),
  single('emergencyInfoForm', 'Emergency Info. Form', {
    wide: 'line',
    options: ({options}) => options.patientMedicalHistoryOptions.emergencyInfoFormOptions,
  }),
];

/** What the patient suffers from, and where that is known from. */
export default function MedicalHistoryPage() {
  const app = useApp();
  const go = useGo();
  // Decides what is drawn and is also the value that the button turns round: a press while it is
  // true puts false, and the chips, conditions and sources are drawn again.
  const isNone = useValue(state => state.patientMedicalHistory.noKnownHistory);
  // The layout is looked up inside the selector, so a change of layout changes the key and the
  // list in the same step. The line below does so for the picks.
  const common = useValue(state => state.options.patientMedicalHistoryOptions[historyLayout(state).common]);
  const picked = useValue(state => state.patientMedicalHistory[historyLayout(state).picked]);
  // Has to match the field read as picked. The grid hands over the complete new list, and the
  // action of another layout would store it where this page doesn't read it.
  const {setPicked} = useValue(historyLayout);
  return (
    <ReportPage id="PatientMedicalHistory" title="Medical History" back={() => history.back()}>
      <p className="section-title roomy-only">Tap to add medical history to current patient</p>
      <section className="section">
        <div className="section-title">
          <h2>{historyChoice.label}</h2>
          {/* biome-ignore lint/a11y/useSemanticElements: its box is drawn, like those of lists */}
          <button
            type="button"
            className="button"
            role="checkbox"
            aria-checked={isNone}
            {...deafToBounces}
            data-testid="noKnownHistory"
            onClick={() => app.put(patientMedicalHistory.do.SET_NO_KNOWN_HISTORY(!isNone))}
          >
            <span className="checkbox" data-checked={isNone || undefined}>
              <Check className="icon" />
            </span>
            None
          </button>
        </div>
        {!isNone && <ChosenChips choice={historyChoice} id="medical-history-buttons-row" />}
      </section>
      {!isNone && (
        <>
          <section className="section">
            <div className="section-title">
              <h2>Common Conditions</h2>
              <button
                type="button"
                className="button"
                data-testid="More"
                onClick={() => openPanel(app, go, PatientPanel.MEDICAL_HISTORY_LOOKUP, TabRoutes.MEDICAL_HISTORY_LOOKUP)}
              >
                {text('common.buttons.FindMore')}
              </button>
            </div>
            <MultiSelectButtons
              look="names long"
              testId="MedicalHistoryButtons"
              options={common}
              values={picked}
              onChange={conditions => app.put(setPicked(conditions))}
            />
          </section>
          <section className="section">
            <FieldGrid form={form} rows={sources} grid="packed" />
          </section>
        </>
      )}
    </ReportPage>
  );
}
