/*
 * Keeps an imaging entry with its type, location and findings, each a single choice from the
 * `imagingUltrasoundOptions` in the state. The type is held as `imageType` but set by `SET_TYPE`,
 * so both names have to be kept in step with the form.
 */
import {rowsOf} from '../controls/rows/formField';
import {slice} from '../platform/slice';
import {noOption} from '../reference/picklistOption';
import {commonFields, describing, entryActions, optionsOf, procedure} from './procedure';

export const imagingUltrasound = slice(
  'imagingUltrasound',
  {...commonFields('Imaging/Ultrasound', 'attempts', 'successfulAttempt'), imageType: noOption, location: noOption, findings: noOption},
  e => ({
    ...entryActions(e, 'imagingUltrasoundState'),
    SET_TYPE: e.set('imageType'),
    SAVE_IMAGING_ULTRASOUND: e.event(),
  }),
);

const options = optionsOf('imagingUltrasoundOptions');
const {BREAK, name} = describing;
const {single} = rowsOf(imagingUltrasound);
export const imagingUltrasoundProcedure = procedure(imagingUltrasound)({
  type: 'Imaging/Ultrasound',
  name: 'saveImageUltrasound',
  grid: [
    [
      single('imageType', 'Type', {testId: 'Type', options: options('typeOptions')}),
      single('location', 'Location', {options: options('imagingUltrasoundLocationOptions')}),
      single('findings', 'Findings', {options: options('findingsOptions')}),
    ],
  ],
  // No answer is named here, so the type of image appears only in the description below.
  done: () => [],
  // All three choices go through `name`, since each is null until it is answered.
  describe: ({assessedBy, imageType, location, findings, comments}) =>
    `By ${name(assessedBy)},${BREAK}Type: ${name(imageType)}, Location: ${name(location)}, Findings: ${name(findings)}, Comments: ${comments}.`,
});
