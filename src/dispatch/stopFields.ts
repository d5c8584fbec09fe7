/*
 * Builds the form pages of the pickup and the destination from one shared layout, to which each
 * stop adds its titles, lists and own rows. The type of location decides which rows show, and
 * changing it runs through `emptiedBy`, which compares the rows visible before and after to decide
 * what is emptied. Choosing a hospital goes through `chooseHospital`, which drops the address of
 * the former one. Both return lists of actions that end with the setter of the new choice.
 */
import {type FormField, type Group, group, listsOf, rowsOf} from '../controls/rows/formField';
import type {Action} from '../platform/slice';
import type {Options, PicklistOption} from '../reference/picklistOption';
import type {State} from '../state';
import {addressFields} from './address';
import {directionsTo} from './directions';
import {destination} from './disposition';
import {pickup} from './pickupAddress';
import {positionFields} from './position';
import {LocationType, type Stop, type StopRecord} from './stop';

const {OTHER, EMS, HOSPITAL} = LocationType;
/**
 * Compares ids rather than testing for truth, because OTHER is 0. While no type is chosen the id
 * is undefined, so such a row is hidden.
 */
const ofType = (...types: readonly number[]) => ({show: ({typeValue}: StopRecord) => types.some(type => type === typeValue?.id)});
/** Both stops choose from the lists of the pickup address, but for a few. */
const from = listsOf('pickupAddressOptions');
const own = listsOf('destinationAddressOptions');

/**
 * Both stops use these ids, the receiving one too, so a test can find the position on either page
 * by the same name.
 */
const TEST_IDS = {latitude: 'ReferringGPSN', longitude: 'ReferringGPSE', usng: 'ReferringUSNG'};

/**
 * The action type identifies a field. It lets rows be matched with the actions that empty them,
 * even where several rows share one setter.
 */
const settersOf = (fields: readonly {readonly set: {readonly type: string}}[]) => fields.map(({set}) => set.type);

/** In what the page of one stop differs from that of the other. */
interface Differences<Own> {
  readonly details: string;
  /** Heads what is asked of a hospital. */
  readonly unitTitle?: string;
  readonly staffTitle: string;
  /** Begins the names of the fields about who calls, or takes over. */
  readonly who: string;
  readonly zone: string;
  readonly mode: string;
  readonly remark: string;
  readonly hospitals: {readonly options: (state: State) => Options};
  readonly agencies: {readonly options: (state: State) => Options};
  readonly descriptors: {readonly options: (state: State) => Options};
  readonly ofHospital: readonly FormField<StopRecord & Own>[];
  readonly physicians: readonly FormField<StopRecord & Own>[];
  readonly reasons: readonly FormField<StopRecord & Own>[];
}
/**
 * `Own` rows arrive ready-made in `its`, since the row builders made here know only the fields
 * that both stops share.
 */
function stopGroups<Own>(
  stop: Stop<Own>,
  its: Differences<Own>,
): readonly [readonly [place: readonly Group<never>[], circumstances: Group<never>]] {
  const {single, text, number, multi} = rowsOf<StopRecord, keyof StopRecord>({initial: {} as StopRecord, setters: stop.setters});
  const form = {initial: stop.initial, record: stop.record};
  // Forms a group of its own where `unitTitle` is given; otherwise these rows end the first group.
  const hospital = [
    single('hospitalUnit', 'Unit', {testId: 'Hospital', ...ofType(HOSPITAL), ...from('hospitalUnitOptions')}),
    ...its.ofHospital,
  ];
  // Also tells `chooseHospital` which fields make up an address. A row added here is emptied when
  // one hospital replaces another.
  const location: readonly FormField<StopRecord>[] = [
    text('location', 'Location Name', {phi: true, wide: 'wide'}),
    text('address', 'Address', {phi: true, wide: 'wide', directions: directionsTo}),
    text('aptSuiteRoom', 'Apt./Suite/Room', {phi: true}),
    text('milePostMajorRoadway', 'Mile Post/Major Roadway'),
    text('crossStreetDirections', 'Cross Street/Directions', {phi: true, wide: 'wide'}),
    ...addressFields(stop, 'zip'),
    single('country', 'Country', from('countryOptions')),
    number('censusTract', 'Census Tract'),
  ];
  // No filter by type is put on these rows here. `emptiedBy` uses the list to keep them together
  // with an address that came hidden, so a row limited to one type does not belong in it.
  const ofAnyType: readonly FormField<StopRecord & Own>[] = [
    ...its.reasons,
    single('zone', its.zone, {testId: 'SceneGrid', ...from('sceneGridOptions')}),
    ...positionFields(stop, {latitude: 'latitude', longitude: 'longitude', usng: 'usng'}, its.who, TEST_IDS, 'wide'),
    single('mode', its.mode, {testId: 'ResponseMode', wide: 'wide', ...from('responseModeOptions')}),
    multi('modeDescriptors', 'Mode Descriptors', {wide: 'wide', ...its.descriptors}),
    text('remark', its.remark, {testId: 'RFT', wide: 'wide'}),
  ];
  /** What another type empties. */
  const emptiedBy = (type: PicklistOption | null, record: StopRecord, state: State): readonly Action[] => {
    // What was imported or typed before there was a type belongs to the first one.
    if (!record.typeValue) return [];
    // Asks each row whether it would show if the record had this type, all else unchanged. A row
    // without `show` counts as visible; an answer of false stands, as `??` replaces only null and
    // undefined.
    const shownAs = (typeValue: PicklistOption | null) =>
      settersOf(fields.filter(({show}) => show?.({...record, typeValue}, state) ?? true));
    // Clearing the type counts every row as visible afterwards, so what stood hidden is kept until
    // a new type is chosen.
    const [before, now] = [shownAs(record.typeValue), type ? shownAs(type) : settersOf(fields)];
    const emptied = stop.emptied(state);
    // An imported address comes hidden where the usual type is a hospital. It stays when it becomes visible, with what else is known of it.
    const cameHidden = emptied.map(({type: set}) => set).filter(set => now.includes(set) && !before.includes(set));
    // From a hospital type to OTHER with a hidden address, a remark and a unit: the address is
    // what came hidden. If no hospital was chosen, the remark and position stay as well; if one
    // was, they describe it and go. The unit, visible before, goes in both cases.
    const kept = cameHidden.length && !record.otherType ? [...cameHidden, ...settersOf(ofAnyType)] : cameHidden;
    // An action that belongs to no row, such as the one `emptying` adds for rule errors, is not
    // held back here.
    return emptied.filter(({type: set}) => !kept.includes(set));
  };
  /** An address that came with one hospital stands hidden beside it: another one has its own. */
  const chooseHospital = (chosen: PicklistOption | null, {otherType: former}: StopRecord, state: State): readonly Action[] => {
    // The first choice keeps an address that was there already. After that, any choice empties it,
    // clearing the hospital included, but leaves fields outside `location`, such as the remark.
    const itsAddress = former ? stop.emptied(state).filter(({type: set}) => settersOf(location).includes(set)) : [];
    return [...itsAddress, stop.setters.otherType(chosen as never)];
  };
  // Three rows write the same `otherType`. Their types do not overlap, so at most one of them
  // shows. In the last group `ofType` is spread after the field and so replaces any `show` that a
  // row brought along.
  const place = [
    group({
      title: its.details,
      form,
      rows: [
        single('typeValue', 'Type', {
          testId: 'Type',
          ...from('locationTypeOptions'),
          // The new type is set last, so it stands whatever the actions before it empty.
          change: (type, record, state) => [...emptiedBy(type, record, state), stop.setters.typeValue(type as never)],
        }),
        single('otherType', 'Other Type', {...ofType(OTHER), ...from('otherTypeOptions')}),
        single('otherType', 'Hospital Name', {testId: 'HospitalName', ...ofType(HOSPITAL), ...its.hospitals, change: chooseHospital}),
        single('otherType', 'EMS Name', {testId: 'EMSName', ...ofType(EMS), ...its.agencies}),
        ...(its.unitTitle ? [] : hospital),
      ],
    }),
    ...(its.unitTitle ? [group({title: its.unitTitle, form, rows: hospital})] : []),
    group({title: 'Location Data', form, rows: location.map(field => ({...field, ...ofType(OTHER, EMS)}))}),
  ];
  const circumstances = group({
    title: its.staffTitle,
    form,
    rows: [...its.physicians, text('nurse', `${its.who} RN`, {testId: 'ReferringRN', ...ofType(OTHER, HOSPITAL)}), ...ofAnyType],
  });
  // `emptiedBy` reads this list although it is declared further up. That works because it runs
  // only when the crew changes the type, after the groups are built; calling it during
  // construction would throw.
  const fields: readonly FormField<StopRecord>[] = [...place, circumstances].flatMap(
    ({rows}) => rows as unknown as readonly FormField<StopRecord>[],
  );
  return [[place, circumstances]];
}

const referring = rowsOf(pickup);
/**
 * `referringMD` is labelled 'Requester' for OTHER and 'Referring MD' for a hospital. Because its
 * setter is visible under both types, a change between them empties it instead of carrying the
 * name over to another meaning.
 */
export const pickupGroups = stopGroups(pickup, {
  details: 'Location and details of patient scene',
  unitTitle: 'Transport Details',
  staffTitle: 'Requester and Referring Data',
  who: 'Referring',
  zone: 'Scene Grid',
  mode: 'Response Mode',
  remark: 'RFT',
  hospitals: from('hospitalNameOptions'),
  agencies: from('emsNameOptions'),
  descriptors: from('modeDescriptorsOptions'),
  ofHospital: [],
  physicians: [
    referring.text('referringMD', 'Requester', {testId: 'Requester', ...ofType(OTHER)}),
    referring.text('referringMdOther', 'Referring MD', {testId: 'ReferringMD', ...ofType(OTHER)}),
    referring.text('referringMD', 'Referring MD', {testId: 'ReferringMD', ...ofType(HOSPITAL)}),
  ],
  reasons: [],
});

const receiving = rowsOf(destination);
/**
 * Without a `unitTitle`, the unit and the capabilities stand in the first group beside the
 * hospital's name.
 */
export const destinationGroups = stopGroups(destination, {
  details: 'Location and details of the receiving facility',
  staffTitle: 'Receiving Data',
  who: 'Receiving',
  zone: 'Destination Grid',
  mode: 'Transport Mode',
  remark: 'Comment',
  hospitals: own('hospitalOptions'),
  agencies: own('emsOptions'),
  descriptors: own('modeDescriptorsOptions'),
  ofHospital: [
    receiving.multi('hospitalCapability', 'Capabilities', {testId: 'Capabilities', ...ofType(HOSPITAL), ...own('capabilities')}),
  ],
  physicians: [receiving.text('receivingMdText', 'Receiving MD', {testId: 'ReceivingMD', ...ofType(OTHER, HOSPITAL)})],
  reasons: [
    receiving.multi('reasonForChoosingDestination', 'Destination Basis', {testId: 'DestinationBasis', ...own('destinationBasisOptions')}),
  ],
});
