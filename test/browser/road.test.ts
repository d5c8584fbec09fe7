/*
 * Takes one report through sign-in, unit, times, vitals, a cardiac action and upload at each
 * screen size, then compares what the service received with `roadReport`. The values typed here
 * recur there in stored form, such as '1405' as '14:05:00', so a change on one side needs the same
 * change on the other.
 */
import {expect} from 'vitest';
import {pathOf, picture, see, signIn, sizes, test} from './browser';
import {roadReport} from './roadReport';
import {fillRequired, pick, press, type} from './typing';

test.for(sizes)('a report goes its whole road, from sign-in to the server, on a %s', {timeout: 180_000}, async (size, {open}) => {
  const {page, service} = await open(size);
  await signIn(page);
  await see(page.getByText('Demoson, Alex'));
  await pick(page, 'Unit', 'Medic 11');
  await press(page, 'Next');
  await press(page, 'Create Chart');
  await fillRequired(page);

  await page.getByTestId('Times').tap();
  for (const [point, time] of [
    ['Dispatched', '1405'],
    ['On Scene', '1412'],
    ['At Patient', '1415'],
  ] as const) {
    await type(page, `${point} time`, time);
    await type(page, `${point} date`, '061426');
  }

  await page.getByTestId('Chart').tap();
  await page.getByText('Timeline').tap();
  await page.getByTestId('AddVitals').tap();
  await type(page, 'Assessment time', '1421');
  await type(page, 'Assessment date', '061426');
  await type(page, 'Systolic BP', '120');
  await type(page, 'Diastolic BP', '80');
  await type(page, 'Heart Rate', '72');
  await page.getByTestId('Save').tap();

  await page.getByTestId('AddAction').tap();
  await page.getByText('Cardiac').tap();
  await pick(page, 'Performed By', 'Demoson, Alex');
  await pick(page, 'Action 12-Lead EKG', 'Defibrillation');
  // 14:10 lies before the arrival on scene at 14:12, which is why the expected entry has `pta:
  // true` and its timeline item the label 'PTA'.
  await type(page, 'Date & Time time', '1410');
  await type(page, 'Date & Time date', '061426');
  await page.getByLabel('Comments').fill('Shock advised');
  await page.getByTestId('Save').tap();

  await see(page.getByText('120/80'));
  await picture(page, `timeline-${size}`);
  await page.getByTestId('Share').tap();
  await press(page, 'Upload Chart');
  await see(page.getByText('This chart has been successfully uploaded.'));
  await see(page.getByText('500001'));
  await picture(page, `uploaded-${size}`);

  expect(service.uploads).toHaveLength(1);
  const pcr = service.uploads[0]?.pcr as {pcrId: string; createDateTime: string; patient: Record<string, {key: string}[]>};
  // A missing list gives '' instead of throwing, so the comparison below fails with a full
  // difference to read.
  const keyOf = (list: string) => pcr.patient[list]?.[0]?.key ?? '';
  const keys = {vitalsKey: keyOf('patientVitals'), cardiacKey: keyOf('cardiacStateList')};
  // The id, creation time and keys are new in each run, so they are taken from the received report
  // itself. The comparison therefore checks where they recur, not their values.
  expect(pcr).toEqual(roadReport({...pcr, ...keys}));

  await press(page, 'Back');
  await see(page.getByText('No records found'));
  expect(pathOf(page)).toBe('/home');
});
