/*
 * Holds both halves of one documented call: `documentCall` enters it through the interface, and
 * `dispatchReport` and `importedReport` say what must come of it. Nothing links the two halves but
 * their values, so a text typed or an option picked above has to be changed below as well. The
 * expected objects are put together once, when the module loads, from small helpers, rows of the
 * demo service and the first sample record. Their constants therefore have to stand above the
 * objects that use them.
 */
import type {Page} from 'playwright-core';
import {expect} from 'vitest';
import samples from '../../demo/samples.json';
import {demo} from '../service';
import {picture, type Size, see} from './browser';
import {openSection, pick, pickAt, press, shows, TODAY, type} from './typing';

/** Brings in the dispatch record of another unit by mistake, then the right one, and documents the way, the scene and the crew's exposure. */
export async function documentCall(page: Page, size: Size) {
  // The chart must already have a unit for which 90001 is the one record on offer; with another
  // unit, or none, the count below fails. The caller sees to that before this function runs.
  await openSection(page, 'CadImport');
  await see(page.getByTestId('CadRecord_90001'));
  expect(await page.getByTestId(/^CadRecord/).count()).toBe(1);
  await page.getByTestId('DisableUnitFiltering').tap();
  await see(page.getByTestId('CadRecord_90002'));
  await picture(page, `cad-${size}`);
  // The wrong record goes in first on purpose. The right one then has to replace its values, and a
  // leftover would show up in the comparison with the report.
  await page.getByTestId('CadRecord_90002').tap();
  await page.getByTestId('MultiSelectSave').tap();
  await see(page.getByText('Successfully imported CAD data'));
  // The chart has the unit of the wrong record now.
  await page.getByTestId('CadImport').tap();
  // Without this the list would be filtered by the unit just imported, and 90001 would not be
  // offered.
  await page.getByTestId('DisableUnitFiltering').tap();
  await page.getByTestId('CadRecord_90001').tap();
  // Each tap flips one box among the fields to import. `importedReport` accordingly lacks two
  // entries of the record, and `emd` is blank in `dispatchReport`.
  for (const field of ['EMD Card', 'Nature']) await page.getByRole('checkbox', {name: field}).tap();
  await picture(page, `cad-fields-${size}`);
  await page.getByTestId('MultiSelectSave').tap();
  // This question comes up at the second import only; the first had nothing to overwrite and
  // succeeded at once.
  await see(page.getByText('will overwrite the previously imported CAD data'));
  await press(page, 'Ok');
  await see(page.getByText('Successfully imported CAD data'));

  await page.getByTestId('Share').tap();
  await see(page.getByText('Destination is required'));
  // `count` takes the page as it is. Seeing the missing destination first proves that the list of
  // messages is there, so zero means that the import has supplied both values.
  expect(await page.getByText(/(Dispatch ID|Pickup address) is required/).count()).toBe(0);
  await page.getByRole('link', {name: 'Hospital Name'}).tap();
  await pick(page, 'Hospital Name', 'Demo General Hospital');
  await picture(page, `destination-${size}`);

  await openSection(page, 'PickupAddress');
  expect(await page.getByTestId('Address').inputValue()).toBe('12 Example Street');
  expect(await page.getByTestId('GoogleMap').getAttribute('href')).toMatch(
    /destination=12%20Example%20Street%2CGrand%20Rapids%2CMichigan%2049503$/,
  );
  await press(page, 'Clear ZIP');
  await type(page, 'ZIP', '49423');
  // The city is looked up from the ZIP and arrives later than the typing. The check runs inside
  // the page until the field holds the name; a missing field gives undefined and is waited for
  // too.
  await page.waitForFunction(() => document.querySelector<HTMLInputElement>('[data-testid=City]')?.value === 'Holland');
  await picture(page, `pickup-${size}`);

  await openSection(page, 'TripInformation');
  // The number came with the record and can no longer be edited by hand.
  expect(await page.getByTestId('DispatchId').isDisabled()).toBe(true);
  await pickAt(page, 'PatientCategory', 'Motor Vehicle Incident');
  await type(page, 'At Ref', '100');
  await type(page, 'At Rec', '112.5');
  // Loaded is worked out from the two readings: 112.5 - 100 = 12.5. The report expects the
  // readings as '100.0' and '112.5' and the difference as '12.50', all of them text.
  await shows(page, 'Loaded', '12.50');
  await picture(page, `trip-${size}`);

  await openSection(page, 'SceneDescription');
  await page.getByTestId('SceneDescription').fill('Second floor, no lift');
  await type(page, 'Total Patients at Scene', '2');
  await pickAt(page, 'PrOtherAgencies', 'Fire');
  // Typed with a blank at the end, which the report must not contain.
  await page.getByTestId('Firenum').fill('F-12 ');
  await picture(page, `scene-${size}`);
  await openSection(page, 'FactorsAffectingCare');
  // One press answers five lists at once; `factors` below has the row 'None' of each.
  await press(page, 'Set All Factors To None');
  await picture(page, `factors-${size}`);
  await openSection(page, 'Exposure');
  await page.getByRole('button', {name: 'Demoson, Alex'}).tap();
  await pickAt(page, 'ExposureEquipment', 'Gloves');
  await picture(page, `exposure-${size}`);
  await press(page, 'Back');
}

/**
 * Three kinds of emptiness that the comparison tells apart: null, '' and []. `nothing('city',
 * 'state')` gives {city: null, state: null}. Moving a name from one helper to another changes what
 * the server is expected to get.
 */
const nothing = (...fields: string[]) => Object.fromEntries(fields.map(field => [field, null]));
const blank = (...fields: string[]) => Object.fromEntries(fields.map(field => [field, '']));
/**
 * A new array is made for each field, so no two fields share one.
 */
const empty = (...fields: string[]) => Object.fromEntries(fields.map(field => [field, []]));

/**
 * The hospital is picked from a list, so it stands in `txToCode` with its position, while the
 * fields for a destination written by hand stay blank or null. `gpsn` and `gpse` repeat the
 * position of the chosen row.
 */
const disposition = {
  typeValue: {id: 2, name: 'Hospital'},
  hospitalInPatientDestination: {id: 1, name: 'Emergency Department'},
  transportModeFromScene: null,
  ...empty('hospitalCapability', 'addlTransportModeDescriptors', 'reasonForChoosingDestination'),
  ...blank('receivingNurse', 'receivingMdText', 'comment'),
  destination: {
    type: 2,
    txToCode: {id: 1, name: 'Demo General Hospital', matchlat: '42.9701', matchlon: '-85.6672'},
    gpsn: '42.9701',
    gpse: '-85.6672',
    usng: '16TFN08685835',
    ...nothing('city', 'state', 'county', 'country', 'grid'),
    ...blank('name', 'address', 'aptSuiteRoom', 'milePostMajorRoadway', 'crossStreetDirections', 'zip', 'censusTract'),
  },
};

/** A row as the service delivers it. */
const row = (document: string, id: number) => demo[document]?.find(row => (row as {id: number}).id === id);
/**
 * The lists have their own row called 'None', so the id has to be given: 105, 360 or 16.
 */
const none = (id: number) => ({id, name: 'None', otherComments: null});
/**
 * Expected twice: as picked in the open form, and in `exposureList` with the id of the crew member
 * added.
 */
const gloves = {id: 2, name: 'Gloves', nemsisCode: '4503003'};

/**
 * Used in two shapes. `factorsAffectingCareState` takes these lists as they are; `prFactors` has
 * the same five rows in one flat list, where `type` tells them apart: 105 has type 3, 360 has type
 * 4, and the three with id 16 have types 0, 1 and 2.
 */
const factors = {
  dispatchFactors: [none(105)],
  turnAroundFactors: [none(360)],
  responseFactors: [none(16)],
  sceneFactors: [none(16)],
  transportFactors: [none(16)],
};
/**
 * These follow the signed-in member in the expected `crewList`, though the crew has nobody else.
 * The order counts, as arrays are compared by position.
 */
const others = [
  {id: 9001, name: 'Other Responder'},
  {id: 9002, name: 'Student / Observer'},
  {id: 9003, name: 'Bystander Assisting'},
];

/** What the server must receive of it. */
export const dispatchReport = {
  dispatchId: 'DEMO-26-001401',
  tripInformation: {
    ...nothing('base', 'unitEquipment', 'shift', 'registrationTailNumber', 'dispatchPriority'),
    ...nothing('ambulanceTransportCode', 'vehicleGrid'),
    ...blank('emd', 'dispatchLocation', 'vehicleGPSN', 'vehicleGPSE', 'vehicleUSNG', 'vehicleMileageStart'),
    ...blank('vehicleMileageEnd', 'vehicleMileageTotal'),
    unit: {id: 301, name: 'Medic 11', stateIds: [{id: 301, name: 'DEMO-0311'}]},
    __unitOption: {id: 301, name: 'Medic 11'},
    staffingLevel: {id: 2, name: 'ALS - Paramedic / EMT', isAls: 1, isBls: 0},
    typeofService: {id: 1, name: '911 Response (Scene)', nemsisCode: '2205001'},
    scheduled: {id: 1, name: 'Unscheduled'},
    disposition: {
      id: 1,
      name: 'Patient Treated, Transported by this EMS Unit',
      nemsisCode: '4212033',
      nemsis3_unit_dispo: 4227001,
      nemsis3_pt_eval: 4228001,
      nemsis3_crew_dispo: 4229001,
      nemsis3_transport_dispo: 4230001,
      nemsis3_release_reason: null,
      dispinstructOn: 0,
    },
    unitDisposition: {id: 4227001, name: 'Patient Contact Made', nemsisCode: '4227001'},
    patientEvaluation: {id: 4228001, name: 'Patient Evaluated and Care Provided', nemsisCode: '4228001'},
    crewDisposition: {id: 4229001, name: 'Initiated and Continued Primary Care', nemsisCode: '4229001'},
    transportDisposition: {id: 4230001, name: 'Transport by This EMS Unit (This Crew Only)', nemsisCode: '4230001'},
    refusalReleaseReason: [],
    massCasualty: {id: 2, name: 'No', nemsisCode: '9923001'},
    lpm_lpm: 2,
    lpm_odom: 2,
    dispatchID: 'DEMO-26-001401',
    patientCategory: row('tb_prcategory-category', 13),
    dispatchedAs: {id: 11, name: 'Chest Pain (Non-Traumatic)', nemsisCode: '2301021'},
    emdPerformed: null,
    vehicleMileageRef: '100.0',
    vehicleMileageRec: '112.5',
    vehicleMileageLoaded: '12.50',
  },
  pickupAddress: {
    typeValue: {id: 0, name: 'Other'},
    ...empty('typeOptions', 'modeDescriptors'),
    ...nothing('otherType', 'county', 'responseMode', 'country', 'hospitalUnit', 'sceneGrid'),
    ...blank('location', 'mCD', 'referringMD', 'referringMdOther', 'referringRN', 'referringUSNG', 'referringGPSN', 'referringGPSE', 'RFT'),
    ...blank('aptSuiteRoom', 'milePostMajorRoadway', 'crossStreetDirections', 'censusTract'),
    address: '12 Example Street',
    zip: '49423',
    city: {name: 'Holland', nemsisCode: '1626478'},
    state: {id: 'MI', name: 'Michigan', nemsisCode: '26'},
  },
  disposition,
  sceneDescription: {
    sceneDescription: 'Second floor, no lift',
    numPtsScene: '2',
    firstOnScene: null,
    levelCarePerProtocol: null,
    prOtherAgencies: [{id: 1065, name: 'Fire'}],
    lawnum: '',
    firenum: 'F-12',
    prDisaster: [],
    prDispoInstructions: [],
    belongings: '',
    prPtMovedVia: [],
    prPtPosition: [],
    prPtMovedFrom: [],
    prTransportAssess: [],
    stretcherPurposeDescr: '',
  },
  factorsAffectingCareState: {
    ...factors,
    factors: [],
    showFactors: false,
    showDispatchFactors: true,
    showTurnAroundFactors: true,
    showResponseSceneTransportFactors: true,
  },
  factorsAffectingCare: {
    prFactors: [
      {...none(105), type: 3},
      {...none(360), type: 4},
      {...none(16), type: 0},
      {...none(16), type: 1},
      {...none(16), type: 2},
    ],
  },
  exposure: {
    crewId: 1001,
    __openAccordion: true,
    exposureEquipment: [gloves],
    suspectedExposure: null,
    exposureType: [],
    exposedTo: null,
    exposure: null,
    exposureList: [
      {
        crewId: 1001,
        __openAccordion: false,
        exposureEquipment: [{...gloves, crewId: 1001}],
        suspectedExposure: null,
        exposureType: [],
        exposedTo: null,
      },
    ],
    crewList: [{id: 1001, name: 'Demoson, Alex'}, ...others],
  },
};

/**
 * The first sample has to be record 90001, the one imported last. Below, its fields are copied and
 * not changed in place, because other users of the samples share them. A value equal to the
 * sample's fixed day becomes `TODAY`; the others stay as they are. If there were no record,
 * `importedCadData` would be undefined.
 */
const [record] = samples.cad.cadRecords;
/** What stays of the import itself. */
export const importedReport = {
  cadRecordId: '90001',
  cadImport: {
    isLoading: false,
    success: true,
    failure: false,
    importSuccess: true,
    importResponse: {},
    importedCadRecordId: null,
    disableUnitFilteringFlag: true,
    userCanDisableUnitFilter: true,
    importedCadData: record?.cadData
      .filter(({id}) => id !== 'EMD_CODE' && id !== 'MEDICAL_CATEGORY')
      .map(field => ({...field, value: field.value === '11/02/26' ? TODAY : field.value})),
  },
};
