/*
 * Keeps what the crew records about the scene, ties it to saving, and lays out the form rows that
 * ask for it. The slice is the one source: its creators feed the section that saves and resets it,
 * and its initial record types and backs both form groups. Rows read service settings and the trip
 * to decide whether they show. Changing the list of agencies, or entering its row, also empties
 * answers that belong to a choice no longer made, so a hidden number does not linger.
 */
import {type Form, group, rowsOf} from '../controls/rows/formField';
import {slice} from '../platform/slice';
import {noOption, noOptions, type PicklistOption} from '../reference/picklistOption';
import {section} from '../report/engine/section';
import type {State} from '../state';

/** What the crew found at the scene, and how the patient was moved. */
export const sceneDescription = slice(
  'sceneDescription',
  {
    sceneDescription: '',
    numPtsScene: null as string | null,
    firstOnScene: noOption,
    levelCarePerProtocol: noOption,
    prOtherAgencies: noOptions,
    lawnum: '',
    firenum: '',
    prDisaster: noOptions,
    prDispoInstructions: noOptions,
    belongings: '',
    prPtMovedVia: noOptions,
    prPtPosition: noOptions,
    prPtMovedFrom: noOptions,
    prTransportAssess: noOptions,
    stretcherPurposeDescr: '',
  },
  e => ({
    SAVE_SCENE_DESCRIPTION_STATE: e.event(),
    SET_SCENE_DESCRIPTION_STATE: e.replace('sceneDescriptionState'),
    RESET_SCENE_DESCRIPTION_STATE: e.reset(),
  }),
);

/**
 * Taking these two out leaves `saved` with the other creators. Filling the section from a report
 * or resetting it is therefore not among the actions listed in `savedBy`.
 */
const {SET_SCENE_DESCRIPTION_STATE, RESET_SCENE_DESCRIPTION_STATE, ...saved} = sceneDescription.do;
export const sceneDescriptionSection = section(sceneDescription)({
  name: 'saveSceneDescription',
  place: 'sceneDescription',
  reset: RESET_SCENE_DESCRIPTION_STATE,
  fill: SET_SCENE_DESCRIPTION_STATE,
  savedBy: Object.values(saved),
});

type Scene = typeof sceneDescription.initial;
const {area, number, single, multi, text} = rowsOf(sceneDescription);
const {SET_FIRENUM, SET_LAWNUM, SET_PR_OTHER_AGENCIES, SET_PR_DISPO_INSTRUCTIONS} = sceneDescription.do;
const form: Form<Scene> = {initial: sceneDescription.initial, record: ({sceneDescription}) => sceneDescription};

type Listed = 'firstOnScene' | 'levelCarePerProtocol' | 'prOtherAgencies' | 'prDisaster' | 'prDispoInstructions';
type Moved = 'prPtMovedVia' | 'prPtPosition' | 'prPtMovedFrom' | 'prTransportAssess';
/**
 * Builds the key of the list from the field: 'prDisaster' reads `prDisasterOptions`. The unions
 * above limit it to fields that have such a list, so a new picklist field must be added there
 * first.
 */
const from = (field: Listed | Moved) => ({options: ({options}: State) => options.sceneDescriptionOptions[`${field}Options`]});

/**
 * Either the id or the exact name is enough, so an entry named 'Fire' under another id counts too.
 * Showing the number and emptying it both rest on this test and must keep sharing it.
 */
const isFire = ({id, name}: PicklistOption) => id === 1065 || name === 'Fire';
const isLaw = ({id, name}: PicklistOption) => id === 1075 || name === 'Law';
/**
 * A trip without a disposition gives undefined here, which counts as no instructions.
 */
const givesInstructions = ({tripInformation}: State) => tripInformation.disposition?.dispinstructOn === 1;
const isMovementAsked = ({configurations}: State) => configurations.serviceConfig.PR_PT_MOVEMENT === 1;
const ifMoved = {show: (_: Scene, state: State) => isMovementAsked(state)};

/**
 * Gives a list of actions, empty when there is nothing to undo, so callers can spread it. An
 * already empty number causes no action.
 */
const withoutFire = ({firenum, prOtherAgencies}: Scene) => (firenum && !prOtherAgencies.some(isFire) ? [SET_FIRENUM('')] : []);
const withoutLaw = ({lawnum, prOtherAgencies}: Scene) => (lawnum && !prOtherAgencies.some(isLaw) ? [SET_LAWNUM('')] : []);

/** An import may have written a number. */
const trimmed = (typed: string) => String(typed).trim();

export const sceneGroups = [
  [
    group({
      title: 'Details of scene, and responding agencies',
      form,
      rows: [
        area('sceneDescription', 'Scene Description', {
          lines: 3,
          length: 4000,
          // Only null hides this row; the strict comparison lets undefined through.
          show: (_, {tripInformation}) => tripInformation.typeofService !== null,
        }),
        number('numPtsScene', 'Total Patients at Scene', {
          id: 'NumPtsScene',
          show: (_, {configurations}) => configurations.serviceConfig.PR_PTS_ONSCENE === 1,
        }),
        single('firstOnScene', 'First Agency on Scene?', from('firstOnScene')),
        multi('prOtherAgencies', 'Other Agencies on Scene (Generic)', {
          ...from('prOtherAgencies'),
          wide: 'wide',
          change: (prOtherAgencies, scene) => {
            // The new list is not in the state yet. Checked against the old `scene`, a Fire entry
            // just removed would still be found and its number would stay. Going from Fire and Law
            // to Law alone with both numbers filled gives the new list and an emptied `firenum`,
            // while `lawnum` stays.
            const next = {...scene, prOtherAgencies};
            return [SET_PR_OTHER_AGENCIES(prOtherAgencies), ...withoutFire(next), ...withoutLaw(next)];
          },
          // What the trip no longer asks for goes when the crew looks at the scene.
          enter: (scene, state) => [
            ...withoutFire(scene),
            ...withoutLaw(scene),
            ...(scene.prDispoInstructions.length && !givesInstructions(state) ? [SET_PR_DISPO_INSTRUCTIONS([])] : []),
          ],
        }),
        text('firenum', 'Fire Incident#', {
          show: ({prOtherAgencies}) => prOtherAgencies.some(isFire),
          // Trimming waits until the crew leaves the field, so spaces can be typed in between. A
          // number 4711 from an import becomes the text '4711' here.
          leave: ({firenum}) => [SET_FIRENUM(trimmed(firenum))],
        }),
        text('lawnum', 'Law Enforcement#', {
          show: ({prOtherAgencies}) => prOtherAgencies.some(isLaw),
          leave: ({lawnum}) => [SET_LAWNUM(trimmed(lawnum))],
        }),
        multi('prDisaster', 'Disaster', {
          ...from('prDisaster'),
          testId: 'prDisaster',
          show: (_, {configurations}) => configurations.datapointsConfig.DP_DISASTER === 1,
        }),
        multi('prDispoInstructions', 'Instructions Given', {
          ...from('prDispoInstructions'),
          describe: {optionId: null, maxLength: 250, required: true},
          // The same test decides in `enter` of the agencies row whether given instructions are
          // emptied; the two must agree, or hidden answers would remain.
          show: (_, state) => givesInstructions(state),
        }),
        single('levelCarePerProtocol', 'Level of Care per Protocol', {
          ...from('levelCarePerProtocol'),
          // Unlike the switches compared with 1, any positive value shows this row, also as text:
          // '2' passes. An undefined setting becomes NaN, which is not above 0, and hides it.
          show: (_, {configurations}) => Number(configurations.datapointsConfig.DP_LEVEL_CARE_PER_PROTOCOL) > 0,
        }),
        area('belongings', 'Patient Belongings', {
          testId: 'belongings',
          lines: 3,
          length: 2000,
          show: (_, {configurations}) => configurations.datapointsConfig.DP_BELONGINGS === 1,
        }),
      ],
    }),
    group({
      title: 'Patient Movement',
      form,
      rows: [
        multi('prPtMovedVia', 'Moved to Vehicle Via', {...from('prPtMovedVia'), ...ifMoved}),
        multi('prPtPosition', 'Position in Vehicle', {...from('prPtPosition'), ...ifMoved}),
        multi('prPtMovedFrom', 'Moved from Vehicle Via', {...from('prPtMovedFrom'), ...ifMoved}),
        multi('prTransportAssess', 'Transport Assessment', {...from('prTransportAssess'), ...ifMoved}),
        area('stretcherPurposeDescr', 'Stretcher Purpose', {lines: 3, length: 200, ...ifMoved}),
      ],
    }),
  ],
];
