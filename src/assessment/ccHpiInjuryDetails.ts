/*
 * Holds the injury details, their section and their card. The rows write to the slice, the section
 * fills and resets it, and the card is shown by a setting of the service together with the
 * category of the patient. The picklists come from the same option group as the complaints.
 */
import {fold, rowsOf} from '../controls/rows/formField';
import {slice} from '../platform/slice';
import {noOption, noOptions} from '../reference/picklistOption';
import {section} from '../report/engine/section';
import {cardIf} from './asked';
import {from} from './ccHpi';

/** How the patient was injured. */
export const ccHpiInjuryDetails = slice(
  'ccHpi',
  {
    intentional: noOption,
    traumatriagecriteriahighrisk: noOptions,
    traumaTriagecriteriamoderaterisk: noOptions,
    injurycause: noOptions,
    mechanism: noOptions,
    safetyEquipment: noOptions,
    fallHeight: '',
    fallsurface: noOption,
    landedon: noOption,
    workrelated: noOption,
  },
  e => ({
    SET_TRAUMA_TRIAGE_CRITERIA_HIGH_RISK: e.set('traumatriagecriteriahighrisk'),
    SET_TRAUMA_TRIAGE_CRITERIA_MODERATE_RISK: e.set('traumaTriagecriteriamoderaterisk'),
    SET_INJURY_CAUSE: e.set('injurycause'),
    SET_FALL_SURFACE: e.set('fallsurface'),
    SET_LANDED_ON: e.set('landedon'),
    SET_WORK_RELATED: e.set('workrelated'),
    SET_CCHPI_INJURY_DETAILS: e.replace('ccHpiInjuryDetails'),
    RESET_CCHPI_INJURY_DETAILS: e.reset(),
  }),
);
/**
 * The fill action replaces the record, where the situation, history and cardiac arrest slices
 * merge theirs. The slice also shares the name "ccHpi" with those three, so its fill and reset
 * actions carry names of their own.
 */
export const ccHpiInjuryDetailsSection = section(ccHpiInjuryDetails)({
  name: 'saveCcHpiInjuryDetails',
  place: 'ccHpiInjuryDetails',
  reset: ccHpiInjuryDetails.do.RESET_CCHPI_INJURY_DETAILS,
  fill: ccHpiInjuryDetails.do.SET_CCHPI_INJURY_DETAILS,
});

/**
 * Field names go through as they stand, with their uneven capitals: traumatriagecriteriahighrisk
 * beside traumaTriagecriteriamoderaterisk. They are keys of the record, so a tidier spelling in a
 * row alone would no longer match the slice.
 */
const {number, single, multi} = rowsOf(ccHpiInjuryDetails);
/**
 * Both conditions must hold: DP_INJURY is 1 and the patient category has show_injdetails set. If
 * the category is missing or changes later, a card with answers stays in sight, so documented
 * details don't vanish from the page.
 */
export const injuryCard = cardIf(
  ({configurations, tripInformation}) =>
    configurations.datapointsConfig.DP_INJURY === 1 && Boolean(tripInformation.patientCategory?.show_injdetails),
  fold({
    title: 'Injury Details',
    testId: 'InjuryDetails',
    form: {initial: ccHpiInjuryDetails.initial, record: ({ccHpiInjuryDetails}) => ccHpiInjuryDetails},
    rows: [
      single('intentional', 'Intentional?', {wide: 'wide', ...from('intentionalOptions')}),
      multi('traumatriagecriteriahighrisk', 'Trauma Triage Criteria High Risk', {
        wide: 'wide',
        ...from('traumatriagecriteriahighriskOptions'),
      }),
      multi('traumaTriagecriteriamoderaterisk', 'Trauma Triage Criteria Moderate Risk', {
        wide: 'wide',
        ...from('traumaTriagecriteriamoderateriskOptions'),
      }),
      multi('injurycause', 'Injury Cause', from('injurycauseOptions')),
      multi('mechanism', 'Mechanism', from('mechanismOptions')),
      multi('safetyEquipment', 'Safety Equipment', from('safetyEquipmentOptions')),
      number('fallHeight', 'Fall Height (Ft)', {testId: 'fallHeight', id: 'FallHeight', keys: '.'}),
      single('fallsurface', 'Fall surface', from('fallsurfaceOptions')),
      single('landedon', 'Landed On', from('landedonOptions')),
      single('workrelated', 'Work Related', {testId: 'WorkRelated', ...from('workrelatedOptions')}),
    ],
  }),
);
