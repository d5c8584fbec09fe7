import {withoutErrorsMatching} from '../fieldrules/ruleErrors';
import {rules} from '../fieldrules/rules';
import {isSame} from '../platform/records';
import {type Action, batch, type Creator, type Slice} from '../platform/slice';
import {type Watcher, watcher} from '../platform/store';
import type {Options, PicklistOption} from '../reference/picklistOption';
import {stepsOf, valueAt} from '../report/engine/places';
import type {State} from '../state';
import type {Address} from './address';
import type {CityValue} from './cityValue';
import {gridReference, type Position, withoutFormer} from './position';

/** The ids of the types of location. */
export const LocationType = {OTHER: 0, EMS: 1, HOSPITAL: 2} as const;

/** What is known of a place where the unit stops, whatever its section calls it. */
export interface StopRecord extends Position {
  readonly typeValue: PicklistOption | null;
  /** What it is: a hospital, an EMS agency or another kind of place. */
  readonly otherType: PicklistOption | null;
  readonly hospitalUnit: PicklistOption | null;
  readonly location: string;
  readonly address: string;
  readonly aptSuiteRoom: string;
  readonly milePostMajorRoadway: string;
  readonly crossStreetDirections: string;
  readonly zip: string;
  readonly city: CityValue | null;
  readonly state: PicklistOption | null;
  readonly county: PicklistOption | null;
  readonly country: PicklistOption | null;
  readonly censusTract: string;
  readonly zone: PicklistOption | null;
  readonly nurse: string;
  readonly mode: PicklistOption | null;
  readonly modeDescriptors: Options;
  readonly remark: string;
}
/** Where the patient is picked up, or taken. `Own` are the fields that only one of them has. */
export interface Stop<Own = unknown> extends Address {
  readonly initial: StopRecord & Own;
  readonly record: (state: State) => StopRecord & Own;
  readonly setters: {readonly [F in keyof StopRecord | keyof Own]: Creator<[value: never]>};
  readonly emptied: (state: State) => readonly Action[];
}

/** Worked out once for each state of a section: its form asks for one field after the other. */
export function remembered<S extends object, R>(view: (section: S) => R): (section: S) => R {
  let known: readonly [section: S, view: R] | undefined;
  return section => {
    if (known?.[0] !== section) known = [section, view(section)];
    return known[1];
  };
}

interface Names {
  /** The section's key in the state. */
  readonly key: keyof State;
  /** The prefix of its setters, which the errors of its rules name. */
  readonly prefix: string;
  /** What another type of location leaves alone. */
  readonly kept: readonly string[];
}
/** Empties all that is filled in a stop's section, with what rules said of it. */
export const emptying =
  ({setters, initial}: Slice<object>, {key, prefix, kept}: Names) =>
  (state: State): readonly Action[] => {
    const emptied = Object.entries<Creator<[value: never]>>(setters).flatMap(([field, set]): readonly Action[] => {
      const empty = valueAt(initial, stepsOf(field));
      const isEmpty = isSame(valueAt(state[key], stepsOf(field)), empty);
      return isEmpty || kept.includes(field) ? [] : [set(empty as never)];
    });
    return [...emptied, rules.do.SET_XSD_ERRORS(withoutErrorsMatching(state.rules.xsdErrors, [prefix]))];
  };
/** Where a hospital is, as far as the service knows. */
export function positionOf(hospital: PicklistOption | null): Omit<Position, 'usng'> {
  const {matchlat, matchlon} = hospital ?? ({} as Partial<PicklistOption>);
  return matchlat && matchlon ? {latitude: String(matchlat), longitude: String(matchlon)} : {latitude: '', longitude: ''};
}
/** What follows when another hospital is chosen. */
export function stopWatchers({record, setters}: Stop): readonly Watcher[] {
  return [
    watcher({
      // A failure is reported by this name, whichever stop it is.
      name: 'setGPSConfigured',
      on: [setters.otherType],
      run: ({state, put}) => {
        const stop = record(state());
        if (stop.typeValue?.id !== LocationType.HOSPITAL) return;
        const {latitude, longitude} = positionOf(stop.otherType);
        const usng = gridReference({latitude, longitude}) || withoutFormer(stop);
        put(
          batch([
            setters.latitude(latitude as never),
            setters.longitude(longitude as never),
            ...(usng === stop.usng ? [] : [setters.usng(usng as never)]),
          ]),
        );
      },
    }),
  ];
}
