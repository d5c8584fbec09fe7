/*
 * Holds the complaints and the drugs and alcohol answers, says how each is stored, and lays out
 * the cards that edit them. The situation and history slices each get a section with its fill,
 * reset and usual answers. The cards then read a record from the state and write through the
 * setters of these slices. The card on the present illness draws on both slices and on the
 * narrative as well. Other modules of the page reuse the picklist helper and the complaint form
 * from here.
 */
import {cardList, wholeList} from '../controls/rows/cardList';
import {fold, listsOf, rowsOf} from '../controls/rows/formField';
import {randomKey} from '../platform/randomKey';
import {slice} from '../platform/slice';
import {noOption, noOptions} from '../reference/picklistOption';
import {usualOption} from '../reference/usualOption';
import {section} from '../report/engine/section';
import type {State} from '../state';
import {askedIf, cardIf} from './asked';
import {narrative} from './narrative';

/**
 * A function and not a constant, so that each added complaint gets a key of its own.
 */
const newComplaint = () => ({key: String(randomKey()), otherComplaint: '', ocDuration: '', ocDurationUnit: noOption});
/**
 * Derived from newComplaint, so a field added there is part of the type at once.
 */
type OtherComplaintEntry = Readonly<ReturnType<typeof newComplaint>>;
/** A unit alone says nothing. */
const isTold = ({otherComplaint, ocDuration}: OtherComplaintEntry) => Boolean(otherComplaint || ocDuration);

/** The complaints and what led to them. */
export const situation = slice(
  'ccHpi',
  {
    /** What the page shows: "CCH", or "Diagnosis". */
    segment: 'CCH',
    complaint: '',
    patientActivity: noOptions,
    possibleInjury: noOption,
    ccDuration: '',
    ccDurationUnit: noOption,
    secondaryComplaint: '',
    scDuration: '',
    scDurationUnit: noOption,
    otherComplaints: [] as readonly OtherComplaintEntry[],
    alsAssessmentRationale: '',
    alsAssessment: noOption,
  },
  e => ({
    ...e.joined('ccDuration', 'scDuration'),
    SET_CHIEF_COMPLAINT: e.set('complaint'),
    SET_REASON_FOR_ENCOUNTER: e.set('possibleInjury'),
    SET_CCDURATION_UNIT: e.set('ccDurationUnit'),
    SET_SCDURATION_UNIT: e.set('scDurationUnit'),
    SAVE_CC_HPI: e.event(),
    SET_SITUATION_STATE: e.merge('situation'),
    RESET_SITUATION_STATE: e.reset(),
  }),
);

/** Drugs and alcohol. */
export const history = slice('ccHpi', {drugalc: noOption, drugalcIndicators: noOptions}, e => ({
  SET_DRUGS_AND_ALCOHOL: e.set('drugalc'),
  SET_DRUGS_AND_ALCOHOL_INDICATORS: e.set('drugalcIndicators'),
  SET_HISTORY_STATE: e.merge('history'),
  RESET_HISTORY_STATE: e.reset(),
}));

// A look at the other segment begins no record.
const {SET_SEGMENT, SET_SITUATION_STATE, RESET_SITUATION_STATE, ...saved} = situation.do;
/**
 * SET_SEGMENT and the fill and reset actions are taken out of savedBy, and what is left in saved
 * counts. A new action of the slice therefore counts too, unless it is also taken out above.
 */
export const situationSection = section(situation)({
  name: 'saveCcHpi',
  place: 'situation',
  reset: RESET_SITUATION_STATE,
  fill: SET_SITUATION_STATE,
  savedBy: Object.values(saved),
  // Drops entries that have neither a text nor a duration. Of three cards, one with "Nausea", one
  // with only the duration "5" and one with only a unit, the first two are stored.
  stored: situation => ({...situation, otherComplaints: situation.otherComplaints.filter(isTold)}),
  fromCreation: true,
  // The default answer goes in through the same action as a choice by the crew.
  usual: state => [
    saved.SET_REASON_FOR_ENCOUNTER(usualOption(state, state.options.ccHpiOptions.reasonForEncounterOptions, 'ENCOUNTER_DEFAULT')),
  ],
});
/**
 * No savedBy here, unlike the section above: history has no action that merely changes the view.
 */
export const historySection = section(history)({
  name: 'saveHistory',
  place: 'history',
  reset: history.do.RESET_HISTORY_STATE,
  fill: history.do.SET_HISTORY_STATE,
  fromCreation: true,
  usual: state => [
    history.do.SET_DRUGS_AND_ALCOHOL(usualOption(state, state.options.ccHpiOptions.drugsAndAlcoholOptions, 'DRUGALC_DEFAULT')),
  ],
});

/**
 * Gives a row its picklist by name from ccHpiOptions. The cardiac arrest, injury and vehicle cards
 * use it too.
 */
export const from = listsOf('ccHpiOptions');
export const complaintForm = {initial: situation.initial, record: ({situation}: State) => situation};
const {area, number, single, multi} = rowsOf(situation);

/**
 * With DP_COMPDURATION at 1 the duration is asked for; at 2 the service decides through
 * PR_COMPDURATION; with another value it isn't asked for.
 */
const asksDuration = ({configurations: {datapointsConfig, serviceConfig}}: State) =>
  datapointsConfig.DP_COMPDURATION === 1 || (datapointsConfig.DP_COMPDURATION === 2 && serviceConfig.PR_COMPDURATION === 1);
const asksForAls = ({configurations}: State) => configurations.servicesBillingConfig.ALS_ASSESS === 1;
/**
 * Duration and unit share one condition, so a value in either keeps both in sight. The condition
 * for oc looks at the record of a single complaint, not at the whole situation.
 */
const ifTimed = {
  cc: askedIf(asksDuration, 'ccDuration', 'ccDurationUnit'),
  sc: askedIf(asksDuration, 'scDuration', 'scDurationUnit'),
  oc: askedIf(asksDuration, 'ocDuration', 'ocDurationUnit'),
};

const chiefComplaint = fold({
  title: 'Chief Complaint',
  testId: 'ChiefComplaintCard',
  form: complaintForm,
  rows: [
    area('complaint', 'Chief Complaint', {testId: 'ChiefComplaint', hidesLabel: true, length: 255}),
    number('ccDuration', 'Duration', {testId: 'CCDuration', id: 'CCDuration', ...ifTimed.cc}),
    single('ccDurationUnit', 'Duration Unit', {testId: 'CCDurationUnit', ...from('ccDurationUnitsOptions'), ...ifTimed.cc}),
    area('alsAssessmentRationale', 'ALS Assessment Rationale', {
      testId: 'ALSAssessmentRationale',
      length: 200,
      ...askedIf(asksForAls, 'alsAssessmentRationale'),
    }),
    single('alsAssessment', 'ALS Assessment', {
      testId: 'ALSAssessment',
      wide: 'wide',
      ...from('alsAssessmentOptions'),
      ...askedIf(asksForAls, 'alsAssessment'),
    }),
    multi('patientActivity', 'Patient Activity', {wide: 'wide', ...from('patientActivityOptions')}),
  ],
});

const secondaryComplaint = fold({
  title: 'Secondary Complaint',
  testId: 'SecondaryComplaintCard',
  // As with isTold, a unit alone doesn't make the card count as filled.
  filled: ({situation}) => Boolean(situation.secondaryComplaint || situation.scDuration),
  form: complaintForm,
  rows: [
    area('secondaryComplaint', 'Secondary Complaint', {hidesLabel: true, length: 255}),
    number('scDuration', 'Duration', {testId: 'SCDuration', id: 'SCDuration', ...ifTimed.sc}),
    single('scDurationUnit', 'Duration Unit', {testId: 'SCDurationUnit', ...from('scDurationUnitsOptions'), ...ifTimed.sc}),
  ],
});

/**
 * The other complaints are kept as one array, so an edit of a card has to reach the slice as a new
 * list through SET_OTHER_COMPLAINTS. The names below tie each field of an entry to a setter name
 * of its own.
 */
const whole = wholeList(({situation}) => situation.otherComplaints, saved.SET_OTHER_COMPLAINTS, newComplaint);
const other = rowsOf(
  whole.setters({
    otherComplaint: 'ccHpi/SET_OTHER_COMPLAINT',
    ocDuration: 'ccHpi/SET_OCDURATION',
    ocDurationUnit: 'ccHpi/SET_OCDURATION_UNIT',
  }),
);
const otherComplaints = fold({
  title: 'Other Complaint',
  testId: 'OtherComplaintCards',
  filled: ({situation}) => situation.otherComplaints.some(isTold),
  form: complaintForm,
  rows: [
    cardList({
      ...whole,
      name: 'Other Complaint',
      addLabel: 'Add Other Complaint',
      grid: 'packed',
      testIds: {card: 'OtherComplaint', delete: 'deleteOtherComplaint', swipe: 'Swipe'},
      // Places count from 0 while labels count from 1: the first card reads "Other Complaint 1"
      // and its duration has the id "OCDuration0". The place in the id keeps it unique among the
      // cards.
      fields: place => [
        other.area('otherComplaint', `Other Complaint ${place + 1}`, {testId: 'OtherComplaint', hidesLabel: true, length: 255}),
        other.number('ocDuration', 'Duration', {testId: 'OCDuration', id: `OCDuration${place}`, ...ifTimed.oc}),
        other.single('ocDurationUnit', 'Duration Unit', {testId: 'OCDurationUnit', ...from('ocDurationUnitsOptions'), ...ifTimed.oc}),
      ],
    }),
  ],
});

/** What led to the illness: a text that is stored with the narrative, and answers of both sections above. */
const present = rowsOf({
  initial: {hpi: '', possibleInjury: noOption, ...history.initial},
  setters: {hpi: narrative.setters.hpi, possibleInjury: situation.setters.possibleInjury, ...history.setters},
});
/**
 * The card owns no slice. The initial values, the record and the setters in present must name the
 * same four fields, or a row would read one place and write to another.
 */
const presentIllness = fold({
  title: 'History of Present Illness',
  testId: 'HistoryOfPresentIllness',
  form: {
    initial: {hpi: '', possibleInjury: noOption, ...history.initial},
    // Gathers hpi from the narrative, the reason for the encounter from the situation, and both
    // drug and alcohol answers from history into one flat record for the rows.
    record: ({narrative: {hpi}, situation: {possibleInjury}, history}) => ({hpi, possibleInjury, ...history}),
  },
  rows: [
    present.area('hpi', 'History of Present Illness', {testId: 'HPI', hidesLabel: true, length: 4000}),
    present.single('possibleInjury', 'Reason for Encounter', {testId: 'ReasonForEncounter', ...from('reasonForEncounterOptions')}),
    present.single('drugalc', 'Drugs and Alcohol', {testId: 'DrugsAndAlcohol', ...from('drugsAndAlcoholOptions')}),
    present.multi('drugalcIndicators', 'Drugs and Alcohol Indicators', {
      testId: 'DrugsAndAlcoholIndicators',
      wide: 'wide',
      ...from('drugsAndAlcoholIndicatorsOptions'),
    }),
  ],
});

/**
 * The chief complaint is there unconditionally. The other two cards depend on a setting of the
 * service, or on something already documented in them.
 */
export const complaintCards = [
  chiefComplaint,
  cardIf(({configurations}) => configurations.datapointsConfig.DP_SECCOMPLAINT === 1, secondaryComplaint),
  cardIf(({configurations}) => configurations.datapointsConfig.DP_OTHER_COMPLAINT === 1, otherComplaints),
];
export const historyCard = presentIllness;
