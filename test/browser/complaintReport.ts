import {expect} from 'vitest';
import {demo} from '../service';

/** A row as the service delivers it. */
const row = (document: string, id: number) => demo[document]?.find(row => (row as {id: number}).id === id);
const found = (document: string, id: number, segmentId: number) => ({...row(document, id), segmentId});

/** What others read of the accident that the test tells. */
export const complaintReport = {
  situation: {
    segment: 'CCH',
    complaint: 'Pain in the chest and the neck',
    ...{ccDuration: '45', ccDurationUnit: row('tb_nhtsa_ccdurunits', 2)},
    ...{secondaryComplaint: 'Dizzy', scDuration: '', scDurationUnit: null},
    otherComplaints: [{key: expect.any(String), otherComplaint: 'Nausea', ocDuration: '', ocDurationUnit: null}],
    ...{patientActivity: [], possibleInjury: null, alsAssessmentRationale: '', alsAssessment: null},
  },
  history: {drugalc: null, drugalcIndicators: [row('tb_nhtsa_druguse', 3), row('tb_nhtsa_druguse', 4)]},
  narrative: {narrativeText: 'Freed from the car.\nNeck held still.', narrativeTextPNNV: null, hpi: 'Hit a tree'},
  ccHpiCardiacArrest: {
    __openAccordion: true,
    etiology: row('tb_nhtsa_etiology', 1),
    ...{dtCpr: null, unkCpr: 1},
    ...{dtWitnessed: '', unkWitnessed: 0, dtDefib: '', unkDefib: 0, dtAls: '', unkAls: 0, dtDisc: '', unkDisc: 0},
    ...{dtCirculation: '', unkCirculation: 0, dtVent: '', unkVent: 0},
    arrestPresent: row('tb_nemsis3_cardiac_arrest', 3),
    ...{therapeuticHypothermia: null, initialRhythm: null, cprPriorEmsArrival: null, firstCpr: null},
    ...{aedUse: null, firstAedBy: null, defibType: null, defibBy: null, discReason: null, arrestResult: null},
    ...{whoWitnessed: [], cprBy: [], cprType: [], resuscitation: [], aedBy: [], returnCirculation: [], destRhythm: []},
  },
  ccHpiInjuryDetails: {
    ...{intentional: null, traumatriagecriteriahighrisk: [], traumaTriagecriteriamoderaterisk: [], injurycause: []},
    ...{mechanism: [row('v_prinj_mech', 1)], safetyEquipment: [], fallHeight: '6.5', fallsurface: null, landedon: null, workrelated: null},
  },
  ccHpiMotorVehicleIncident: {
    numberOfVehiclesInvolved: '1',
    airbagDeployed: [row('tb_prmvi_airbag', 2225)],
    ...{vehicleImpactSite: null, locationOfPatientInVehicle: null, extricationRequired: null},
  },
  diagnosis: {
    organSystems: [found('v_prinj_system', 8, 1), found('v_prinj_system', 3, 99)],
    impressions: [found('v_primpression', 135, 2), found('v_primpression', 142, 99), found('v_primpression', 137, 1)],
    ...{symptoms: [], symptomsPNNVs: [found('v_prinj_symptom', 5, -1)]},
    ...{workingDiagnosis: 'Broken ribs', anatomicLocation: []},
    ...{initialPatientAcuity: null, finalPatientAcuity: null, conditionAtDestination: null},
  },
};
