/*
 * Checks that the patient's age, from a typed number or the date of birth, comes out alike in
 * doses, scores, tape and title, and that it is counted to the day of the call. The clock is set
 * by hand, since ages from a date depend on it. `begun` opens a chart and adds helpers that enter
 * call dates and read the stored age.
 */
import {afterEach, beforeEach, expect, test, vi} from 'vitest';
import {crewAtWork} from '../../../test/crew';
import {takesTape} from '../../assessment/initial/initialAssessmentAirway';
import {traumaScoreFor} from '../../assessment/initial/traumaScore';
import {tripInformation} from '../../dispatch/tripInformation';
import {AgeGroup, ageGroupOf} from '../../patient/ageGroup';
import {patientDemographics, updateAge} from '../../patient/patientDemographics';
import {pcrTitle} from '../../platform/frame/pcrTitle';
import {batch} from '../../platform/slice';
import {callTimes, type Point} from '../../reference/callTimes';
import {options} from '../../reference/options';
import {settersOf} from '../times';
import {patientAge} from './patientAge';

const UNITS = {y: 'Years', m: 'Months', d: 'Days', h: 'Hours'};
const unit = (id: string) => ({id, name: UNITS[id as 'y']});
/**
 * The text has no time zone, so it is read as local time, and the expected days hold wherever the
 * tests run.
 */
const at = (day: string) => void vi.setSystemTime(new Date(`${day}:00`));
beforeEach(() => {
  // Only `Date` is faked. Real timers keep running, so saves that wait on them can still end.
  vi.useFakeTimers({toFake: ['Date']});
  at('2026-06-14T09:30');
});
afterEach(() => void vi.useRealTimers());

/** A chart begun now, at a service that also counts hours. */
async function begun() {
  const work = await crewAtWork();
  const {put, report} = work;
  put(options.do.SET_AGE_OPTIONS(Object.keys(UNITS).map(unit)));
  const reach = (point: Point, date: string) => {
    const row = callTimes.find(({stem}) => stem === point);
    if (row) put(settersOf(row).date(date));
  };
  // Reads the report as stored, not the state, so it also shows that a recalculated age was saved.
  const stored = async () => {
    const patient = (await report())?.patient as {readonly patientDemographics: typeof patientDemographics.initial};
    return `${patient.patientDemographics.age} ${patient.patientDemographics.ageUnit?.name}`;
  };
  return {...work, reach, stored};
}

const {ADULT, ADOLESCENT, CHILD, INFANT} = AgeGroup;
test('doses, tape, scores and title speak of the same age', async () => {
  const {put, state} = await begun();
  put(tripInformation.do.SET_PATIENT_CATEGORY({id: 5, name: 'Burns', show_rts: 1}));
  // Columns: date of birth, age, unit, then age group, trauma score, tape and title. On 06/14/2026
  // a birth on 06/14/2008 makes 18 years, and one a day later still 17. A full date outweighs a
  // typed age, as 03/14/2024 with 40 years gives 2, except for hours that fit it. An unfinished
  // date leaves the typed age in force, and no age at all counts as an adult.
  const cases = [
    [null, null, null, ADULT, 'revised', false, ''],
    ['', '', 'y', ADULT, 'revised', false, ''],
    ['', '30', 'm', CHILD, 'pediatric', true, '30mo'],
    ['', '400', 'd', INFANT, 'pediatric', true, '400d'],
    ['', '20', 'h', INFANT, 'pediatric', true, '20h'],
    ['', '0', 'y', INFANT, 'pediatric', false, '0yr'],
    ['', '13', 'y', ADOLESCENT, 'pediatric', true, '13yr'],
    ['', '4', null, CHILD, 'pediatric', true, '4'],
    ['', '40', null, ADULT, 'revised', false, '40'],
    ['03/07', '4', 'y', CHILD, 'pediatric', true, '4yr'],
    ['13/45/2000', '', null, ADULT, 'revised', false, ''],
    ['06/14/2008', '', null, ADULT, 'revised', false, '18yr'],
    ['06/15/2008', '', null, ADOLESCENT, 'revised', false, '17yr'],
    ['03/14/2024', '40', 'y', CHILD, 'pediatric', true, '2yr'],
    ['06/13/2026', '20', 'h', INFANT, 'pediatric', true, '20h'],
    ['03/14/1958', '68', 'h', ADULT, 'revised', false, '68yr'],
  ] as const;
  // The inputs are returned with the results, so that whole rows compare with the table and a
  // failure shows which patient it concerns.
  const read = cases.map(([dOB, age, id]) => {
    put(batch([patientDemographics.do.SET_PATIENT_DEMOGRAPHICS({dOB, age, ageUnit: id && unit(id)})], true));
    const now = patientAge(state());
    return [dOB, age, id, ageGroupOf(now), traumaScoreFor(state()), takesTape(state()), pcrTitle({}, now)];
  });
  expect(read).toEqual(cases);
});

test('a patient is as old as on the day of the call, whenever the chart is written or opened', async () => {
  // A call of the evening before; its times are typed last.
  const {app, put, state, reach, stored, reopen} = await begun();
  // No call time is entered yet, so the age is counted to today: from 06/09 to 06/14 is 5 days.
  // The on-scene date 06/13 then makes it 4.
  put(patientDemographics.do.SET_DOB('06/09/2026'));
  expect(await stored()).toBe('5 Days');
  reach('onScene', '06/13/26');
  expect(await stored()).toBe('4 Days');
  at('2026-07-20T08:00');
  await reopen();
  // More than a month has passed on the clock, yet counting again must still end at the day of the
  // call.
  updateAge(app);
  expect([await stored(), pcrTitle({}, patientAge(state()))]).toEqual(['4 Days', '4d']);
  // The former release had counted on.
  put(batch([patientDemographics.do.SET_AGE('1'), patientDemographics.do.SET_AGE_UNIT(unit('m'))]));
  updateAge(app);
  expect(await stored()).toBe('4 Days');
  // A mistyped year makes nobody younger.
  put(patientDemographics.do.SET_DOB('06/09/2000'));
  // Counted to 2016 the patient would be 16; the expected 26 years fit the on-scene date in 2026.
  reach('atPatient', '06/13/16');
  expect(await stored()).toBe('26 Years');
});

test('hours stay beside the date of birth; an erased date takes the age and its unit along', async () => {
  const {app, put, stored} = await begun();
  put(patientDemographics.do.SET_DOB('06/14/2026'));
  put(batch([patientDemographics.do.SET_AGE('2'), patientDemographics.do.SET_AGE_UNIT(unit('h'))]));
  updateAge(app);
  expect(await stored()).toBe('2 Hours');
  put(patientDemographics.do.SET_DOB(null));
  // The text is "null undefined" when the age is null and no unit is left to take a name from.
  expect(await stored()).toBe('null undefined');
  // The second round erases a date whose age was calculated, where the first had hours typed by
  // hand.
  put(patientDemographics.do.SET_DOB('06/14/1986'));
  put(patientDemographics.do.SET_DOB(null));
  expect(await stored()).toBe('null undefined');
});
