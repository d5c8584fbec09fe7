/*
 * Lists what a survey holds for one exam group, location by location, and builds the action that
 * removes it. Both functions sort locations with groupAt, which falls back to the body parts, so
 * an id that no other group claims is listed and cleared there. The removal also hands the listed
 * entries on in the delete fields of the same saved change.
 */
import type {Action} from '../platform/slice';
import {type ExamGroup, groupAt} from './bodyAssessment';
import {type AdditionalAssessment, saved} from './bodySurvey';
import {type AssessmentFinding, type ExamValue, valuesOf} from './findings';

/** What is documented at one location. */
export interface SummaryEntry {
  readonly locationId: number;
  readonly bodyPartName: string;
  readonly examValues: readonly ExamValue[];
  readonly findings: AssessmentFinding | null;
}
/** The locations of each group, in the order in which something was found there. */
export function summaryEntries(survey: AdditionalAssessment, {name}: ExamGroup): readonly SummaryEntry[] {
  const isOwn = ({locationId}: {readonly locationId: number}) => groupAt(locationId).name === name;
  const values = valuesOf(survey).filter(isOwn);
  const findings = survey.findings.filter(isOwn);
  // The Set keeps first occurrences, so locations with values come before those with findings
  // alone: values at 3, 2, 3 and a finding at 8 give 3, 2, 8.
  return [...new Set([...values, ...findings].map(({locationId}) => locationId))].map(locationId => {
    const examValues = values.filter(value => value.locationId === locationId);
    const finding = findings.findLast(finding => finding.locationId === locationId) ?? null;
    const [first] = examValues;
    return {locationId, bodyPartName: first?.__locationName || finding?.__locationName || '', examValues, findings: finding};
  });
}

/** Takes away all that is documented in a group. */
export function withoutGroup(survey: AdditionalAssessment, group: ExamGroup): Action {
  const entries = summaryEntries(survey, group);
  const isOther = ({locationId}: {readonly locationId: number}) => groupAt(locationId).name !== group.name;
  // A location with values but no finding adds a null to the deleted findings.
  return saved({
    examValues: survey.examValues.filter(isOther),
    examValuesPNNVs: survey.examValuesPNNVs.filter(isOther),
    findings: survey.findings.filter(isOther),
    __deleteSummaryExams: entries.flatMap(({examValues}) => examValues),
    __deleteSummaryFindings: entries.map(({findings}) => findings),
  });
}
