import {examNameAt} from '../reference/examLocations';
import type {PicklistOption} from '../reference/picklistOption';

/** A place that findings are documented for: a part of the body, or one that nobody can draw. */
export interface ExamLocation {
  readonly id?: number;
  readonly name: string;
}
/** The same finding at one of several locations. */
interface Share {
  readonly locationId: number;
  readonly optionId: PicklistOption['id'];
  readonly examId?: unknown;
}
/** A finding of the service's lists. One row stands for those of several locations when they share its name. */
export interface ExamOption extends PicklistOption {
  readonly locationId: number;
  readonly originalLocationIds?: readonly Share[];
}
export const PRESENT = 1;
export const NOT_PRESENT = 2;
/** Says in the patient's record that a finding was looked for and isn't there. */
const PERTINENT_NEGATIVE = '8801005';

/** A finding that was marked at a location. */
export interface ExamValue extends ExamOption {
  readonly segmentId: typeof PRESENT | typeof NOT_PRESENT;
  readonly pn?: string;
  readonly __locationName?: string;
  readonly __examName?: string;
  /** Of mental and neurological findings: the option. Their `id` is the exam's. */
  readonly customCommandFacId?: PicklistOption['id'];
}
type Values = readonly ExamValue[];

/** The comment on a location. */
export interface AssessmentFinding {
  readonly locationId: number;
  readonly __locationName: string;
  readonly comments: string;
}
/** What an assessment documents. */
export interface Documented {
  readonly examValues: Values;
  readonly examValuesPNNVs: Values;
  readonly findings: readonly AssessmentFinding[];
}

type Value = Pick<ExamOption, 'id' | 'locationId' | 'originalLocationIds'> & {readonly customCommandFacId?: PicklistOption['id']};
const optionIdOf = ({id, customCommandFacId}: Value) => customCommandFacId ?? id;
/** Each location with the option that was chosen there. */
const sharesOf = (value: Value): readonly Share[] =>
  value.originalLocationIds ?? [{locationId: value.locationId, optionId: optionIdOf(value)}];
/** Ids of options are unique within a location; ids of exams aren't. */
export const isSameExam = (a: Value, b: Value) =>
  sharesOf(a).some(one => sharesOf(b).some(other => one.locationId === other.locationId && one.optionId === other.optionId));
const without = (values: Values, gone: readonly Value[]): Values => values.filter(value => !gone.some(other => isSameExam(value, other)));

function byName<O extends ExamOption>(options: readonly O[]): ReadonlyMap<O['name'], readonly O[]> {
  const named = new Map<O['name'], O[]>();
  for (const option of options) named.set(option.name, [...(named.get(option.name) ?? []), option]);
  return named;
}
/** One row for each name: what several options share stands behind those that stand alone. */
export function groupExamOptionsByName<O extends ExamOption>(options: readonly O[]): readonly O[] {
  const named = [...byName(options).values()];
  const shared = named.flatMap(([first, ...others]) => {
    if (!first || !others.length) return [];
    const originalLocationIds = [first, ...others].flatMap(option => sharesOf(option).map(share => ({examId: option.examId, ...share})));
    return {...first, originalLocationIds};
  });
  return [...named.filter(({length}) => length === 1).flat(), ...shared];
}
/** What is offered for several locations at once: the findings that all of them have. */
export function sharedExamOptions(options: readonly ExamOption[], ids: ReadonlySet<unknown>): readonly ExamOption[] {
  const there = options.filter(({locationId}) => ids.has(locationId));
  const places = byName(there);
  const isShared = (name: ExamOption['name']) => new Set(places.get(name)?.map(({locationId}) => locationId)).size === ids.size;
  return groupExamOptionsByName(there.filter(({name}) => isShared(name)));
}

const nameOf = (locations: readonly ExamLocation[], locationId: number) => locations.find(({id}) => id === locationId)?.name;
/** A finding for each location that a grouped one stands for. */
const expandGroupedExamValues = (values: Values, locations: readonly ExamLocation[]): Values =>
  values.flatMap(({name, segmentId, originalLocationIds = []}) =>
    originalLocationIds.map(({optionId, locationId, examId}) => ({
      id: optionId,
      name,
      locationId,
      examId,
      segmentId,
      __locationName: nameOf(locations, locationId) ?? '',
    })),
  );
const isCondition = ({locationId}: Pick<Value, 'locationId'>) => ['Mental', 'Neuro'].includes(examNameAt(locationId));
/** The form in which mental and neurological findings are stored. */
const toConditionExamValue = ({id, examId, name, locationId, segmentId}: ExamValue): ExamValue => ({
  customCommandFacId: id,
  id: examId as ExamValue['id'],
  name,
  locationId,
  segmentId,
  __examName: examNameAt(locationId),
});
/** The form of the service's lists. */
const asOption = (value: ExamValue): ExamValue => ({
  ...value,
  id: optionIdOf(value),
  examId: value.customCommandFacId === undefined ? value.examId : value.id,
});

/** What is stored stays as it is; a finding that is marked already is not added again. */
const mergeExamValues = (values: Values, edited: Values): Values => [...values, ...without(edited, values)];

/** The values chosen at the locations that are examined, as they are stored. */
export function editedValues(chosen: Values, locations: readonly ExamLocation[]): Values {
  const isGrouped = chosen.every(({originalLocationIds}) => originalLocationIds);
  if (isGrouped) return expandGroupedExamValues(chosen, locations);
  return chosen.map(value => ({...value, __locationName: nameOf(locations, value.locationId) ?? value.__locationName ?? ''}));
}
/** Takes edited values in: each leaves the segment that it was in before. */
export function withExamValues(
  {examValues, examValuesPNNVs}: Documented,
  edited: Values,
): Pick<Documented, 'examValues' | 'examValuesPNNVs'> {
  const stored = edited.map(value => (isCondition(value) ? toConditionExamValue(value) : value));
  const present = stored.filter(({segmentId}) => segmentId === PRESENT).map(({pn: _, ...value}) => value as ExamValue);
  const absent = stored.filter(({segmentId}) => segmentId === NOT_PRESENT).map(value => ({...value, pn: PERTINENT_NEGATIVE}));
  return {
    examValues: mergeExamValues(without(examValues, absent), present),
    examValuesPNNVs: mergeExamValues(without(examValuesPNNVs, present), absent),
  };
}
export const withoutExamValues = ({examValues, examValuesPNNVs}: Documented, gone: readonly Value[]) => ({
  examValues: without(examValues, gone),
  examValuesPNNVs: without(examValuesPNNVs, gone),
});
/** Without anything that is documented at these locations. */
export function withoutLocations({examValues, examValuesPNNVs, findings}: Documented, locations: readonly ExamLocation[]): Documented {
  const isElsewhere = ({locationId}: {readonly locationId: number}) => !locations.some(({id}) => id === locationId);
  return {
    examValues: examValues.filter(isElsewhere),
    examValuesPNNVs: examValuesPNNVs.filter(isElsewhere),
    findings: findings.filter(isElsewhere),
  };
}
/** The comment on each of the locations; an empty one is none. */
export function withComment(
  findings: Documented['findings'],
  locations: readonly ExamLocation[],
  comments: string,
): Documented['findings'] {
  const isMeant = (locationId: number) => locations.some(({id}) => id === locationId);
  const fresh = locations.flatMap(({id, name}) =>
    id === undefined || findings.some(({locationId}) => locationId === id) ? [] : {locationId: id, __locationName: name, comments},
  );
  const changed = findings.map(finding => (isMeant(finding.locationId) ? {...finding, comments} : finding));
  return [...changed, ...fresh].filter(finding => finding.comments);
}

export const valuesOf = ({examValues, examValuesPNNVs}: Documented): Values => [...examValues, ...examValuesPNNVs];
export const holdsFindings = (documented: Documented) => valuesOf(documented).length + documented.findings.length > 0;

/** Each location with something documented, skin and extremities last. The first entry says whether it has a name. */
export function documentedLocations(documented: Documented): readonly Required<ExamLocation>[] {
  const first = new Map<number, string | undefined>();
  for (const {locationId, __locationName, ...entry} of [...valuesOf(documented), ...documented.findings]) {
    const examName = '__examName' in entry ? (entry.__examName as string) : undefined;
    if (!first.has(locationId)) first.set(locationId, __locationName || examName);
  }
  const listed = [...first].flatMap(([id, name]) => (name ? {id, name} : []));
  const last = [1, 10];
  return [...listed.filter(({id}) => !last.includes(id)), ...last.flatMap(wanted => listed.filter(({id}) => id === wanted))];
}

/** Every part has a comment, and all read the same. */
export function haveSameComments(parts: readonly ExamLocation[], findings: Documented['findings']): boolean {
  const comments = parts.map(({id}) => findings.filter(({locationId}) => locationId === id).map(({comments}) => comments));
  return comments.every(({length}) => length > 0) && new Set(comments.flat()).size <= 1;
}
/** Every part has the same findings in the same segments. */
function haveSameFindings(parts: readonly ExamLocation[], values: Values): boolean {
  const findings = parts.map(({id}) =>
    values.filter(({locationId}) => locationId === id).map(({segmentId, name}) => `${segmentId} ${name}`),
  );
  return findings.every(({length}) => length > 0) && new Set(findings.map(names => names.toSorted().join('\n'))).size === 1;
}

/**
 * The findings to show for the locations that are examined, as the options that they were chosen from: those can't be chosen
 * twice then. Nothing is told of parts that differ; the crew sees what it chose since it began to examine them (`chosen`).
 */
export function shownValues(
  documented: Documented,
  locations: readonly ExamLocation[],
  options: readonly ExamOption[],
  chosen: Values,
): Values {
  const values = valuesOf(documented).filter(({locationId}) => locations.some(({id}) => id === locationId));
  if (!values.length) return [];
  if (locations.length > 1 && !haveSameFindings(locations, values)) return chosen;
  // What isn't offered any more can still be seen and taken back.
  return [PRESENT, NOT_PRESENT].flatMap(segment =>
    groupExamOptionsByName(values.filter(({segmentId}) => segmentId === segment).map(asOption)).map(value => {
      const option = options.find(option => isSameExam(option, value));
      return option ? {...option, segmentId: value.segmentId} : value;
    }),
  );
}
