/*
 * Draws the allergies page from one shared choice: chips for what is chosen on top, then a grid of
 * common allergies for each entry of GRIDS. Both grids are given the whole chosen list as their
 * values, not only the part of their own type. A press therefore toggles one option within the
 * full list, and SAVE_ALLERGIES receives the chosen allergies of both grids together.
 */
import {useMemo} from 'react';
import {useGo} from '../platform/navigation';
import {TabRoutes} from '../platform/routes';
import {useApp, useValue} from '../platform/useApp';
import {ReportPage} from '../report/ReportPage';
import {text} from '../resources/text';
import {MultiSelectButtons} from './ButtonGrid';
import {ChosenChips} from './ChoiceList';
import {openPanel} from './panels';
import {allergyChoice, commonAllergies, patientAllergies} from './patientAllergies';
import {PatientPanel} from './patientInformation';

/**
 * The type selects the options in commonAllergies. The testId is also the React key of its grid,
 * so it has to differ between entries.
 */
const GRIDS = [
  {type: 'medication', label: 'Medications', testId: 'Medications'},
  {type: 'food', label: 'Environmental/Food', testId: 'EnvironmentalFood'},
] as const;

/** What the patient reacts to, and what many react to as buttons. */
export default function AllergiesPage() {
  const app = useApp();
  const go = useGo();
  const options = useValue(allergyChoice.options);
  const allergies = useValue(allergyChoice.chosen);
  // Worked out again only when the options change, not when an allergy is added or removed. Each
  // result carries its own options, which shadow the full list inside the map below.
  const grids = useMemo(() => GRIDS.map(grid => ({...grid, options: commonAllergies(options, grid.type)})), [options]);
  return (
    <ReportPage id="AllergiesPage" title="Allergies" back={TabRoutes.PATIENT_INFO_ROUTE}>
      <p className="section-title roomy-only">Tap to add allergies to current patient</p>
      <section className="section">
        <h2 className="section-title">{allergyChoice.label}</h2>
        <ChosenChips choice={allergyChoice} id="allergies-button-row" />
      </section>
      <section className="section">
        <div className="section-title">
          <h2>Common Allergies</h2>
          <button
            type="button"
            className="button"
            onClick={() => openPanel(app, go, PatientPanel.ALLERGY_LIST, TabRoutes.PATIENT_ALLERGIES_LIST)}
          >
            {text('common.buttons.FindMore')}
          </button>
        </div>
        <div className="field-grid packed">
          {grids.map(({label, testId, options}) => (
            <MultiSelectButtons
              key={testId}
              look="names line"
              label={label}
              testId={testId}
              options={options}
              values={allergies}
              onChange={allergies => app.put(patientAllergies.do.SAVE_ALLERGIES(allergies))}
            />
          ))}
        </div>
      </section>
    </ReportPage>
  );
}
