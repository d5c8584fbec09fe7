/*
 * Puts the sections in `reportSections` through the life of a chart: a field is set by its setter,
 * the stored report is read back, and the section's own `load` must show the same value again.
 * Meanwhile the other sections are filled with samples and must stay as they were. Then a new
 * chart is created, the first is opened again, and its fields are cleared. Two further tests
 * compare names only: those of setters, checks, the field registry and the rules of the demo
 * service must fit together.
 */
import {expect, test} from 'vitest';
import {charting, SERVICE, saved, stored} from '../test/crew';
import {sampleOf} from '../test/sample';
import {demo} from '../test/service';
import {checkedSetters} from './fieldrules/fieldChecks';
import {registeredField, registeredSetters} from './fieldrules/fieldRegistry';
import type {ApplicationRule} from './fieldrules/rules';
import {type PcrDocument, PcrStore} from './platform/pcrStore';
import {options} from './reference/options';
import {closeChart, createChart, openChart} from './report/engine/pcrDocument';
import {stepsOf, valueAt, withValueAt} from './report/engine/places';
import {setterOf} from './report/engine/section';
import {reportSections} from './reportSections';
import type {State} from './state';

/** Fields that this test can't change or that don't come back, each with its reason. */
const EXCEPT: readonly (readonly [field: RegExp, reason: string])[] = [
  [/^times .*Flag$/, 'which rows are shown is not taken over from the report'],
  [/^signatures (attachments|(patient|witness|ambulanceCrew|representative|receivingFacility|crew)Signature)$/, 'show stored pictures'],
  [/^customFormSignature /, 'taken over only when both lists hold something'],
  [/^burns isTBSA$/, 'the method is stored with the first burn'],
  [/^burns ((head|arms|trunk|legs)(An|Pos)terior|.*Degree|tbsaScore)$/, 'follow from the burned regions'],
  [/^factorsAffectingCareState show/, 'follow the service'],
  [/^exposure (crewId|__openAccordion|suspectedExposure|exposure(Equipment|Type)|exposedTo)$/, 'is set with its person'],
  [/^disposition destination.type$/, 'says what kind of address it is: nobody sets it'],
  [/^(glassgowCommaScore gcs1|pediatricTraumaScore ptsTotal|revisedTraumaScore rts)$/, 'worked out anew from the parts of the score'],
  [/^glassgowCommaScore gcs.*2$/, 'comes back with the element that the reason belongs to'],
  [/^patientDemographics physicianType$/, 'nobody sets it: physicians are entered in a record within'],
  [/^patientInformation (selected|hide|no|left|__)/, 'follows from the rest and is stored with it'],
  [/^patient(Medications (name|dose|route|freq)|Immunizations (key|year|immunizationType$))/, 'is set with the entry of a list'],
  [/^patientImmunizations immunizations$/, 'always shows one to fill in'],
  [/^(insuranceInformation .*\.insured|paymentInformation priorAuthorizationPayer)$/, 'go with the relative and the policy'],
];
/**
 * The patterns see section and field as one text with a blank between, such as "burns isTBSA", so
 * the `^` ties a pattern to its section. They must stay without the `g` flag, with which `test`
 * would remember its position from one call to the next.
 */
const isExcepted = (key: string, field: string) => EXCEPT.some(([fields]) => fields.test(`${key} ${field}`));

/**
 * A field can be a path, as `destination.type` is, so its name is split into steps before the
 * value is looked up.
 */
const at = (record: unknown, field: string) => valueAt(record, stepsOf(field));
/**
 * The fields that the test goes through: those the section lists, less the exceptions. A key
 * without a section gives an empty list.
 */
const fieldsOf = (key: string) => (reportSections[key]?.fields ?? []).filter(field => !isExcepted(key, field));
/** A section as a report would fill it. */
function shown(key: string, report: PcrDocument, state: State): object {
  const {slice, load} = reportSections[key] as (typeof reportSections)[string];
  // Replays the actions from `load` on the initial record without dispatching them, so the result
  // depends on the report and not on what the running state holds for this section. An action that
  // the slice has no effect for, or whose effect returns nothing, leaves the record as it is.
  return load(report, state).reduce((record, action) => slice.effects.get(action.type)?.(record, action) ?? record, slice.initial);
}

/** What rules find at a place: they look into each record of a list. */
const foundAt = (place: string, report: object) =>
  place.split('.').reduce<readonly unknown[]>((records, key) => records.flatMap(record => at(record, key) ?? []), [report]);
/** What is typed for an entry gets there with it. */
const OF_ENTRIES = /List\.|immunizations\./;

/**
 * The actions on which the section's first watcher acts, taken here as those that store it. A
 * section without watchers gives an empty list.
 */
const savesOf = (key: string) => reportSections[key]?.watchers(key)[0]?.on ?? [];
/**
 * Sections that list no fields have nothing to set or compare, so they get no run of their own and
 * aren't among the `others` either.
 */
const stores = Object.keys(reportSections).filter(key => reportSections[key]?.fields.length);
// One run per section. The checks on single fields are soft, so a failing field doesn't hide those
// after it. The time limit is raised because each field is written, stored and read back twice,
// once with a sample and once with its initial value.
test.each(stores)(
  '%s: each field is stored, alone, comes back, can be cleared and stays with its patient',
  {timeout: 30_000},
  async key => {
    const {dispatch: put, getState: state, pcrId} = await charting();
    const app = {put, state};
    const {slice} = reportSections[key] as (typeof reportSections)[string];
    // Kept from before the first input: after `createChart` the section must look like this again.
    const begun = state()[key as keyof State];
    const savedBy = savesOf(key);
    // Prefers an action that stores the section without changing it: one that the watcher listens
    // to but the slice has no effect for.
    const save = savedBy.find(({type}) => !slice.effects.has(type));
    // Sets one field the way a page would and returns the report as stored afterwards. Without the
    // wait for `saved`, the report could be read before the change is in it. A field without a
    // setter throws with its name, as there would be nothing to dispatch.
    const type = async (field: string, value: unknown) => {
      const set = setterOf(slice, field);
      if (!set) throw new Error(`${key}.${field} has no setter`);
      put(set(value as never));
      // Some setters are themselves among the storing actions. For the others the separate save
      // has to follow, or the new value would stay in the state alone.
      if (!savedBy.some(({type}) => type === set.type)) put({type: save?.type ?? ''});
      await saved();
      return (await stored(pcrId)) as PcrDocument;
    };
    // Everything else is filled in, past the pages, which would change each other; what is saved along with this section isn't.
    const others = stores.filter(other => !savesOf(other).some(({type}) => savedBy.some(saves => saves.type === type)));
    // Writes straight to the store of charts, passing the report from section to section so that
    // each one adds its part to what the former ones left.
    await new PcrStore(SERVICE).changePCR(pcrId, report =>
      others.reduce((filled, other) => {
        const {slice, store} = reportSections[other] as (typeof reportSections)[string];
        // Starts from the initial record and replaces one field after another by a sample of the
        // same kind. Excepted fields keep their initial value.
        const sample = fieldsOf(other).reduce(
          (all, field) => withValueAt(all, stepsOf(field), sampleOf(at(slice.initial, field))),
          slice.initial,
        );
        // `store` gets an object that holds this one section and nothing else of the state, hence
        // the cast. A section whose `store` reads another part of the state would find undefined
        // there.
        return store(filled, {[other]: sample} as never, other);
      }, report),
    );
    // The baseline for the other sections. It has to be read after they are filled and before the
    // first field is set. It isn't renewed within the loop, so a change done by one field shows up
    // again at the fields after it.
    const before = (await stored(pcrId)) as PcrDocument;

    for (const field of fieldsOf(key)) {
      const sample = sampleOf(at(slice.initial, field));
      const written = await type(field, sample);
      // Compares what the stored report yields, not what the state holds: a value that was set but
      // not written fails here.
      expect.soft(at(shown(key, written, state()), field), `${field} is stored`).toEqual(sample);
      // The registry is asked by the type of the setter. A field that it doesn't know has no
      // place, and the next check is left out.
      const place = registeredField(setterOf(slice, field)?.type ?? '')?.dataModelPath;
      // Only asks that something is there, not that it equals the sample. For the place `a.b`, a
      // report `{a: [{b: 1}, {b: null}]}` gives `[1]`: lists are opened on the way, and null or
      // undefined drops out. False and 0 count as found.
      if (place && !OF_ENTRIES.test(place)) expect.soft(foundAt(place, written), `${field} is at ${place} of the registry`).not.toEqual([]);
      for (const other of others) {
        // Both reports are shown with the same state, so a difference can only come from the
        // reports themselves.
        const [now, then] = [written, before].map(report => shown(other, report, state()));
        // Comparing texts first spares most of the time: there are thousands of these pairs.
        if (JSON.stringify(now) !== JSON.stringify(then)) expect.soft(now, `${other} after ${field}`).toEqual(then);
      }
    }
    // Taken before the chart is left, as the measure for what must come back.
    const typed = state()[key as keyof State];
    createChart(app);
    // A new chart must not show anything of the one before, or one patient's data would end up
    // with another.
    expect(state()[key as keyof State]).toEqual(begun);
    // The id alone is passed on, so the values checked below can't come from this argument.
    openChart(app, {pcrId} as PcrDocument);
    await saved();
    // Measured against the state from before and not against the samples, because setting one
    // field may have changed another.
    for (const field of fieldsOf(key)) expect.soft(at(state()[key as keyof State], field), `${field} comes back`).toEqual(at(typed, field));
    // Clearing comes last, since the comparison above needs the filled chart. It uses the same
    // setter with the initial value and looks at the stored report again, so a value that is
    // merely skipped when empty, and so left standing in the report, is noticed.
    for (const field of fieldsOf(key)) {
      const initial = at(slice.initial, field);
      expect.soft(at(shown(key, await type(field, initial), state()), field), `${field} is cleared`).toEqual(initial);
    }
    closeChart(app);
  },
);

const slices = Object.values(reportSections).map(({slice}) => slice);
/**
 * The types of the setters that belong to fields. This is narrower than `known` below, which takes
 * in whatever the slices have an effect for.
 */
const ofFields = new Set(slices.flatMap(({setters}) => Object.values<{readonly type: string}>(setters).map(({type}) => type)));
test('a time with its date beside it is checked: what is missing here lacks its place in `momentsOf`', () => {
  // A pair is found by its name: a type ending in `_TIME` counts if the same name with `_DATE` at
  // the end exists too. One ending in `DATETIME` would need a partner ending in `DATEDATE` and so
  // drops out.
  const times = [...ofFields].filter(type => type.endsWith('TIME') && ofFields.has(type.replace(/TIME$/, 'DATE')));
  // Comparing the left-over names with an empty list, instead of counting them, makes a failure
  // say which setters are meant.
  expect(times.filter(type => !checkedSetters.includes(type))).toEqual([]);
});
test('checks and rules name setters that exist, and rules those under whose types the fields show messages', () => {
  // The options slice is added by hand because it isn't taken from `reportSections`, yet
  // registered names such as `options/SET_PHONE` belong to it.
  const known = new Set([options, ...slices].flatMap(({effects}) => [...effects.keys()]));
  const rules = demo.validation_application as readonly ApplicationRule[];
  // A rule may come without `dataPoints`; the default lets it add nothing instead of failing the
  // test.
  const ofDemo = rules.flatMap(({dataPoints = []}) => dataPoints.map(({reduxAction}) => reduxAction));
  expect([...checkedSetters, ...registeredSetters, ...ofDemo].filter(type => !known.has(type))).toEqual([]);
  // These are set with their entry.
  const ofEntries = ['options/SET_PHONE', 'options/SET_EMAIL', 'pnMedication/SET_MEDDOSE'];
  // An exact list, order included. It fails when another registered setter has no field, and also
  // when one of these three gets one, so the exceptions can't outlive their reason.
  expect(registeredSetters.filter(type => !ofFields.has(type))).toEqual(ofEntries);
});
