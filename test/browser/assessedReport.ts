import {demo} from '../service';

/** A row as the service delivers it. */
const row = (document: string, id: number) => demo[document]?.find(row => (row as {id: number}).id === id);
const motor = row('tb_prneuro_motor', 1);
const sensory = row('tb_prneuro_sensory', 1);
const pulse = (id: number) => row('tb_prcv_pulses', id);

/** What others read of the patient that the test assesses. */
export const assessedReport = {
  prNabc: {
    headConciousness: row('tb_prneuro_loc', 5),
    strokeScale: row('tb_stroke_scale', 2),
    strokescaleScore: 2,
    strokeCvaSymptomsResolved: null,
    headLossCons: null,
    headFindings: '',
    chemParalyzed: 0,
    dtBaselineSeen: null,
    _toggleWasPtImmFlag: true,
    immobBy: null,
    immobOutcome: null,
    motorLa: row('tb_prneuro_motor', 2),
    ...{motorRa: motor, motorLl: motor, motorRl: motor, motorComments: '', motorSensoryState: null},
    ...{sensoryLa: sensory, sensoryRa: sensory, sensoryLl: sensory, sensoryRl: sensory, headSensory: ''},
    ...{pupilSizeL: row('tb_prpupil_size', 8), pupilSizeR: row('tb_prpupil_size', 8)},
    ...{pupilRxL: row('tb_prpupil_rx', 1), pupilRxR: row('tb_prpupil_rx', 1), headReactive: ''},
    airStatus: row('tb_prairway_status', 2),
    ...{airType: null, airComments: '', airBy: null, airOutcome: null, broselow: null},
    ...{airEttSize: '7.5', airEttSizeUnit: 'mm', __airEttSizeUnit: {id: 0, name: 'mm'}, airEttLips: '22'},
    ...{cvBreathSoundsL: row('tb_prbreath_sounds', 1), cvBreathSoundsR: row('tb_prbreath_sounds', 1)},
    cvBreathComments: 'Clear and equal on both sides, no wheezes',
    cvRespEffort: row('tb_prresp_effort', 1),
    cvO2: '15',
    ...{rfio2: null, fio2AirTemp: null, fio2Humidity: null, fio2AirTempUnit: 'c', cvVia: null, respBy: null, respOutcome: null},
    ...{respComments: '', __openAccordion: true},
    ...{pulseCarotid: pulse(4), pulseRadL: pulse(1), pulseBraL: pulse(0), pulseFemL: pulse(4), pulseDorsL: pulse(4)},
    ...{pulseCarotidR: pulse(4), pulseRadR: pulse(1), pulseBraR: pulse(0), pulseFemR: pulse(4), pulseDorsR: pulse(4)},
    ...{cvTemp: '98.6', cvTempDegrees: 'C', cvTempMethod: null, cvJvd: null, cvComments: '', cvArt: [], cvSwan: null},
    ...{cvCapRefill: row('tb_prcv_caprefill', 21), cvEdema: row('tb_prcv_edema', 1)},
    ...{gcsEye1: row('tb_prgcs_adult_v2-eye', 4), gcsVerbal1: row('tb_prgcs_adult_v2-verbal', 4)},
    ...{gcsMotor1: row('tb_prgcs_adult_v2-motor', 5), gcs1: 13},
    ...{rtsBp: {id: 4, name: '> 89'}, rtsResp: {id: 4, name: '10-29'}, rts: 7.841},
  },
  prAssess: [{_featureRefKey: 'neuro', thromScreen: null, immCollar: 'Size 4', immCid: '', immLbb: '', immKed: '', immMast: ''}],
  prStrokeScale: [
    {...row('tb_stroke_scale_score', 8), name: 'Partial or complete', quesId: 'facial_palsy'},
    {...row('tb_stroke_scale_score', 10), name: 'Drift or some effort', quesId: 'arm_weakness'},
  ],
  prNegative: [{name: 'Unable to Complete', element: 'eSituation.18', code: 8801023}],
  prAirwayVerificationAssess: [row('tb_pret_verify_v3', 1)],
  prAirwayAssess: [],
  prRespAssess: [],
  prCvAssess: [],
  prGcsQualifier: [],
  prPm: [{type: null, rate: '70', ma: '', pmMode: ''}],
  _uiPlaceHolder: {
    gcsPlaceholders: {_isGcsEye2Enabled: false, _isGcsVerbal2Enabled: false, _isGcsMotor2Enabled: false, _isGcs2Enabled: false},
  },
};
