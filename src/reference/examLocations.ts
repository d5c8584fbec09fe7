/** The locations that no drawn body has, each with the group of its exams; all others are body parts. */
export const LOCATION_EXAM_NAMES: Readonly<Record<number, string>> = {
  1: 'External/Skin',
  6: 'Heart',
  10: 'General Extremities',
  12: 'Mental',
  13: 'Neuro',
};
export const BODY_PARTS = 'Body Parts';
export const examNameAt = (locationId: number) => LOCATION_EXAM_NAMES[locationId] ?? BODY_PARTS;
