/*
 * Turns rows of preset findings into exam values, one for each row, by looking up the row's
 * location among all body diagrams and exam groups.
 */
import type {Options} from '../reference/picklistOption';
import {examGroups} from './bodyAssessment';
import {
  ABDOMEN_ZOOM_PARTS,
  ANTERIOR_CHEST_ZOOM_PARTS,
  BODY_BACK_PARTS,
  BODY_FRONT_PARTS,
  FACE_ZOOM_PARTS,
  LEFT_FOOT_ZOOM_PARTS,
  LEFT_HAND_ZOOM_PARTS,
  POSTERIOR_CHEST_ZOOM_PARTS,
  RIGHT_FOOT_ZOOM_PARTS,
  RIGHT_HAND_ZOOM_PARTS,
} from './bodyDiagrams';
import {type ExamLocation, type ExamValue, PRESENT} from './findings';

/** Every location; the first of an id gives its name. */
export const ALL_BODY_LOCATIONS: readonly ExamLocation[] = [
  ABDOMEN_ZOOM_PARTS,
  ANTERIOR_CHEST_ZOOM_PARTS,
  POSTERIOR_CHEST_ZOOM_PARTS,
  RIGHT_FOOT_ZOOM_PARTS,
  LEFT_FOOT_ZOOM_PARTS,
  RIGHT_HAND_ZOOM_PARTS,
  LEFT_HAND_ZOOM_PARTS,
  BODY_BACK_PARTS,
  BODY_FRONT_PARTS,
  FACE_ZOOM_PARTS,
  examGroups.flatMap(({location}) => location ?? []),
].flat();

/** What the service usually finds, as present findings. */
export const asDefaultExamValues = (rows: Options): readonly ExamValue[] =>
  rows.map(row => {
    // Where diagrams share an id, the order of the list above decides which name is shown.
    const location = ALL_BODY_LOCATIONS.find(({id}) => id === row.locationId);
    // A row whose location is unknown passes through unchanged, without a name or the mark of a
    // present finding.
    return (location ? {...row, __locationName: location.name, segmentId: PRESENT} : row) as ExamValue;
  });
