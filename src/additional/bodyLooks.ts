import type {BodyPartRecord} from './bodyDiagrams';
import type {AdditionalAssessment} from './bodySurvey';
import {documentedLocations} from './findings';

export type Look = 'completed' | 'selection' | 'neutral' | 'disabled';
interface Part {
  /** Itself, or one of the parts that it is enlarged to. */
  readonly isDocumented: boolean;
  readonly isSelected: boolean;
  readonly isExamined: boolean;
  readonly isTappedLast: boolean;
  readonly isZoomable: boolean;
  readonly isDisabled: boolean;
}
/** The first test that a part passes gives its look; one that passes none is neutral. */
type Looks = readonly (readonly [isSo: (part: Part) => boolean, look: Look])[];

export const FIGURE_LOOKS: Looks = [
  [part => part.isExamined && part.isDocumented, 'completed'],
  [part => part.isExamined || part.isDisabled, 'neutral'],
  [part => part.isZoomable && part.isDocumented, 'completed'],
  [part => part.isZoomable && part.isTappedLast, 'selection'],
  [part => part.isSelected, 'selection'],
  [part => part.isDocumented, 'completed'],
];
export const ZOOMED_LOOKS: Looks = [
  [part => part.isExamined && part.isDocumented, 'completed'],
  [part => part.isDisabled, 'disabled'],
  [part => part.isSelected, 'selection'],
  [part => part.isDocumented, 'completed'],
];
export const CHIP_LOOKS: Looks = [
  [part => part.isExamined, 'completed'],
  [part => part.isSelected, 'selection'],
  [part => part.isDocumented, 'completed'],
];

/** Tells how each part of a picture looks now. */
export function looksBy(survey: AdditionalAssessment) {
  const documented = new Set(documentedLocations(survey).map(({id}) => id));
  const selected = new Map(survey.__selectedBodyParts.map(part => [part.id, part]));
  return ({id, hasZoom, isDisabled, childrenIds}: BodyPartRecord, looks: Looks): Look => {
    // What has no place of its own is only drawn.
    if (id === undefined) return 'neutral';
    const part = {
      isDocumented: (childrenIds ?? [id]).some(id => documented.has(id)),
      isSelected: selected.has(id),
      isExamined: selected.get(id)?.isExamined ?? false,
      isTappedLast: survey.__selectedBodyPart?.id === id,
      isZoomable: hasZoom ?? false,
      isDisabled: isDisabled ?? false,
    };
    return looks.find(([isSo]) => isSo(part))?.[1] ?? 'neutral';
  };
}
