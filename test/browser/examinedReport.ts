/** A finding at one place out of several that were examined together. */
const shared = (locationId: number, name: string, id: number, examId: number, segmentId: number, __locationName: string) => ({
  ...{id, name, locationId, examId, segmentId, __locationName},
});
const pn = '8801005';
const pale = {id: 112, name: 'Pale', locationId: 1, examId: 12, __examName: 'External/Skin', segmentId: 1, __locationName: 'External/Skin'};
const burn = {unitLabel: '%', type: 'A'};

/** What others read of the patient that the test examines. */
export const examinedReport = {
  bodySurveys: [
    {
      seq: 1,
      assessDt: '06/14/2026 14:21',
      examValues: [
        shared(61, 'Swelling', 6115, 48, 1, 'Left Knee'),
        shared(62, 'Swelling', 6215, 48, 1, 'Right Knee'),
        {...shared(69, 'Laceration', 6912, 45, 1, 'Left Thumb'), __examName: 'Body Parts'},
        pale,
      ],
      examValuesPNNVs: [
        {...shared(61, 'Deformity', 6109, 42, 2, 'Left Knee'), pn},
        {...shared(62, 'Deformity', 6209, 42, 2, 'Right Knee'), pn},
      ],
      findings: [{locationId: 1, __locationName: 'External/Skin', comments: 'Cold and sweating'}],
      __examValues: [pale],
      __examValuesPNNVs: [],
      ...{__deleteExam: null, __zoomedBodyPart: null, __selectedBodyPart: null, __selectedBodyParts: []},
      ...{__comments: 'Cold and sweating', __documentFindings: false, __deleteBodyLocationFinding: null},
      __chestLungMode: {id: 1, name: 'Front'},
      ...{__deleteSummaryExams: [], __deleteSummaryFindings: []},
      __sequenceOperationType: 'BodyAssessment/OPERATION_TYPE_INCREMENT',
      ...{__examinationInProgress: false, __enabledZoom: false, __setDefaults: false, __setZoomVisible: false, __bod: true},
    },
  ],
  burns: {
    isTBSA: 0,
    burnsExamData: [
      {...burn, burnPercentage: '9', burnType: 2, label: '2nd Degree', locationId: 5, locationName: 'Chest/Lung'},
      {...burn, burnPercentage: '4.5', burnType: 1, label: '1st Degree', locationId: 37, locationName: 'Left Arm'},
    ],
    bodyView: {id: 1, name: 'Front'},
    ...{headAnterior: 0, headPosterior: 0, armsAnterior: 4.5, armsPosterior: 0},
    ...{trunkAnterior: 9, trunkPosterior: 0, legsAnterior: 0, legsPosterior: 0},
    ...{firstDegree: 4.5, secondDegree: 9, thirdDegree: 0, tbsaScore: 9},
    burnsColorData: {
      ...{
        AdultFHead: 0,
        AdultFLegR: 0,
        AdultFLegL: 0,
        AdultFChestLung: 2,
        AdultFGenitalia: 0,
        AdultFArmR: 0,
        AdultFArmL: 1,
        AdultFPelvis: 0,
      },
      ...{AdultBLegL: 0, AdultBLegR: 0, AdultBHead: 0, AdultBBack: 0, AdultBArmL: 0, AdultBArmR: 0, AdultBPelvis: 0},
    },
    ...{__currentSelectedObj: null, __range: 0},
    additionalBurnInformation: {burnType: null, singedNasalHair: 0, carbonInMouth: 0, poorVentilation: 0, coLevel: ''},
  },
  obstetrics: {
    isPatientPregnant: null,
    isPatientPregnantPNNV: {id: 8801019, name: 'Refused', pn: '8801019', nv: ''},
    ...{gravida: '', para: '', gestationAgeWeeks: null, gestationAgeDays: null, expectedDateOfConfinement: '', lastMenstrualPeriod: ''},
    ...{initialFetalHeartRate: '', contractionsFreq: '', contractionsDur: '', membranes: [], ruptureTime: '', dilation: ''},
    ...{effacement: null, maternalMedicationsAdministered: [], presentingPart: '', bloodyShow: null, prenatalCare: null, comments: ''},
  },
};
