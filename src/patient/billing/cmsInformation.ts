/*
 * Holds the CMS answers of the chart, saves them under `billing.cmsInformation` and describes the
 * form on which they are picked. The condition codes on offer depend on the trip: a watcher
 * filters the imported codes by staffing level and writes the result to a second list, which the
 * form reads. The imported list itself is left whole, so the filter can be widened again when the
 * level changes.
 */
import {type Form, group, listsOf, rowsOf} from '../../controls/rows/formField';
import {tripInformation as trip} from '../../dispatch/tripInformation';
import {slice} from '../../platform/slice';
import {options} from '../../reference/options';
import {noOptions, type Options} from '../../reference/picklistOption';
import {section} from '../../report/engine/section';
import type {State} from '../../state';
import {offered} from './offered';

/** What the federal payer wants to know of the transport. */
export const cmsInformation = slice(
  'cmsInformation',
  {cmsConditionCode: noOptions, conditionCodeModifier: noOptions, cmsTransportReason: noOptions, ambulanceConditionIndication: noOptions},
  e => ({
    ...e.joined('cmsConditionCode', 'conditionCodeModifier', 'cmsTransportReason', 'ambulanceConditionIndication'),
    SET_CMS_INFORMATION: e.merge('cmsInformation'),
    RESET_STATE: e.reset(),
  }),
);
const {initial} = cmsInformation;

/** Crews of these levels are offered the codes of basic care alone. */
const BLS_STAFFING_LEVEL_NAMES: readonly unknown[] = [
  'BLS',
  'BLS - AEMT',
  'BLS - Basic/EMT',
  'BLS - First Responder/EMR',
  'BLS - Intermediate',
  'BLS-Community Paramedicine',
  'Comm Center',
  'Fire',
  'First Responder',
  'Hazmat',
  'Police',
  'Rescue',
];
const CMS_GENERIC_CODE_NAMES: readonly unknown[] = ['Not Applicable', 'Not Available', 'Not Known', 'Not Reporting'];
/**
 * A missing staffing level counts as not basic, so a chart without one is offered the whole list.
 */
function offeredCodes({tripInformation: {staffingLevel}, options}: State): Options {
  // The whole name has to match: a level that merely starts with 'BLS' but isn't listed gets the
  // unfiltered codes.
  const isBasic = BLS_STAFFING_LEVEL_NAMES.includes(staffingLevel?.name);
  const codes = options.cmsInformationOptions.cmsConditionCodeOptions;
  // Generic names must match exactly, while 'BLS' may stand anywhere: 'Not Known' and 'BLS - Back
  // pain' stay, 'ALS - Chest pain' goes. A code without a name is dropped.
  return isBasic ? codes.filter(({name}) => CMS_GENERIC_CODE_NAMES.includes(name) || name?.includes('BLS')) : codes;
}
/**
 * The watcher listens to the trip being filled and reset as well as to the import of the codes,
 * because either side may change first. It names no `chosen`, so codes already picked stay when
 * the list narrows.
 */
export const cmsInformationSection = section(cmsInformation)({
  name: 'saveCmsInformation',
  place: 'billing.cmsInformation',
  reset: cmsInformation.do.RESET_STATE,
  fill: cmsInformation.do.SET_CMS_INFORMATION,
  watchers: [
    offered({
      name: 'setFilteredCmsConditionCodeOptions',
      on: [
        trip.do.SET_STAFFING_LEVEL,
        trip.do.SET_TRIP_INFORMATION,
        trip.do.RESET_TRIP_INFORMATION,
        options.do.SET_CMS_CONDITION_CODE_OPTIONS,
      ],
      from: offeredCodes,
      set: options.do.SET_FILTER_CMS_CONDITION_CODE_OPTIONS,
    }),
  ],
});

const {multi} = rowsOf(cmsInformation);
const form: Form<typeof initial> = {initial, record: ({cmsInformation}) => cmsInformation};
const from = listsOf('cmsInformationOptions', {wide: 'line'});
export const cmsGroups = [
  group({
    title: 'Add Condition Code, Modifier, Reason and Indicator',
    grid: 'packed',
    form,
    rows: [
      multi('cmsConditionCode', 'CMS Condition Code', {testId: 'CMSConditionCode', ...from('filteredCmsConditionCodeOptions')}),
      multi('conditionCodeModifier', 'Condition Code Modifier', from('conditionCodeModifierOptions')),
      multi('cmsTransportReason', 'CMS Transport Reason', {testId: 'CMSTransportReason', ...from('cmsTransportReasonOptions')}),
      multi('ambulanceConditionIndication', 'Amb. Condition Indicator', {
        testId: 'AmbulanceConditionIndicator',
        ...from('ambulanceConditionIndicatorOptions'),
      }),
    ],
  }),
];
