import {disposition, pickupAddress, tripInformation} from './roadReport';

const none = (id: number) => ({id, name: 'None', otherComments: null});
const gloves = {id: 2, name: 'Gloves', nemsisCode: '4503003'};

const factors = {
  dispatchFactors: [none(105)],
  turnAroundFactors: [none(360)],
  responseFactors: [none(16)],
  sceneFactors: [none(16)],
  transportFactors: [none(16)],
};
const others = [
  {id: 9001, name: 'Other Responder'},
  {id: 9002, name: 'Student / Observer'},
  {id: 9003, name: 'Bystander Assisting'},
];

/** What the server must receive of the call that the test documents, in the sections about dispatch and scene. */
export const dispatchReport = {
  dispatchId: 'DEMO-26-001401',
  tripInformation: {
    ...tripInformation,
    dispatchID: 'DEMO-26-001401',
    patientCategory: {
      ...{id: 7, name: 'Chest Pain', show_mvi: 0, show_injdetails: false, show_analoc: true, show_rts: 0},
      ...{organSystemIds: '2,10', impressionIds: '1'},
    },
    dispatchedAs: {id: 11, name: 'Chest Pain (Non-Traumatic)', nemsisCode: '2301021'},
    // Of the record that was imported by mistake.
    emdPerformed: {id: 570, name: 'Yes, With Pre-Arrival Instructions', nemsisCode: '2302003'},
    vehicleMileageRef: '100.0',
    vehicleMileageRec: '112.5',
    vehicleMileageLoaded: '12.50',
  },
  pickupAddress: {
    ...pickupAddress,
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
