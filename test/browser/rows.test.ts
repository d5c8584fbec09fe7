import {expect} from 'vitest';
import type {Sections} from '../gallery/sections';
import {picture, sizes, test} from './browser';
import {gallery} from './gallery';

const built = gallery();
declare const state: () => Sections;

test.for(sizes)(
  'each kind of form row on a %s: from the control to the record, and what follows when a field is left',
  async (size, {open}) => {
    const {page} = await open(size, '/test/gallery/rows.html', await built);
    page.setDefaultTimeout(5000);
    const stored = <K extends 'workplace' | 'neuro' | 'samples' | 'tripInformation'>(slice: K) =>
      page.evaluate(slice => state()[slice], slice) as Promise<Sections[K]>;
    const field = (testId: string) => page.getByTestId(testId);
    const type = async (testId: string, keys: string) => {
      await field(testId).tap();
      await page.keyboard.type(keys);
      await page.keyboard.press('Enter');
    };

    const employer = field('Employer');
    expect(await field('EmployerCity').count()).toBe(0);
    await employer.getByRole('button', {name: 'Employer'}).tap();
    expect(await field('EmployerCounty').isDisabled()).toBe(true);
    await field('EmployerCity').fill('Montgomery');
    expect((await stored('workplace')).city).toEqual({name: 'Montgomery', nemsisCode: ''});
    await type('EmployerPhoneNumber', '55501234567');
    expect(await stored('workplace')).toMatchObject({city: {nemsisCode: '2407'}, phoneNumber: '555-012-3456'});
    expect(await employer.getByLabel('Complete').count()).toBe(1);

    // It would hide at once, and take the keyboard with it
    await field('Emd').fill('');
    expect(await field('Emd').count()).toBe(1);
    await field('VehicleUSNG').fill('18suj');
    expect([await field('Emd').count(), (await stored('tripInformation')).vehicleUSNG]).toEqual([0, '18SUJ']);
    await type('vehicleMileageRef', '12.3.4');
    expect((await stored('tripInformation')).vehicleMileageRef).toBe('12.34');

    await page.getByRole('switch', {name: 'Unknown'}).first().tap();
    await page.getByRole('switch', {name: 'Chemically Paralyzed'}).tap();
    expect([await stored('neuro'), await field('TimeLastWellUnknown').isDisabled()]).toMatchObject([
      {dtBaselineSeen: null, chemParalyzed: 1},
      true,
    ]);

    await type('SSN', '123456789');
    await type('Rate', '72');
    await page.getByRole('button', {name: 'Right'}).tap();
    await page.getByRole('button', {name: 'This Year'}).tap();
    await page.getByText('Immunization type is required').waitFor();
    await field('Vaccine').tap();
    await page.getByTestId('Option_2').tap();
    await page.getByLabel('Describe').fill('Yellow fever');
    await picture(page, `rows-describe-${size}`);
    await page.getByTestId('SingleSelectModalCancel').tap();
    await page.getByRole('switch', {name: 'Unknown'}).last().tap();
    expect(await stored('samples')).toMatchObject({
      ...{sSN: '123-45-6789', rate: '72', side: {name: 'Right'}, year: '2026', vaccine: {name: 'Other'}, otherVaccine: 'Yellow fever'},
      ...{witnessed: null, unkWitnessed: 1},
    });
    await page.evaluate(() => document.querySelector('.content')?.scrollTo(0, 0));
    await picture(page, `rows-${size}`);
    await page.evaluate(() => document.querySelector('.content')?.scrollTo(0, 9999));
    await picture(page, `rows-end-${size}`);

    await field('EmployerCity').fill('Selma');
    await page.evaluate(() => history.pushState({}, '', '/tabs/chart'));
    await page.getByText('Chart', {exact: true}).waitFor();
    expect((await stored('workplace')).city).toEqual({name: 'Selma', nemsisCode: '2407'});
  },
);

test.for(sizes)('a hub on a %s: an entry is chosen, names what it holds, and Back begins anew', async (size, {open}) => {
  const {page} = await open(size, '/test/gallery/rows.html', await built);
  page.setDefaultTimeout(5000);
  const go = (path: string) => page.evaluate(path => history.pushState({}, '', path), path);
  const isPhone = size === 'phone';
  const current = () => page.locator('nav.menu [aria-current]').evaluateAll(rows => rows.map(row => (row as HTMLElement).dataset.testid));
  await go('/hub');
  await page.getByTestId('WorkEntry').tap();
  if (isPhone) await page.getByRole('heading', {name: 'Work'}).waitFor();
  await page.getByTestId('Employer').getByRole('button').tap();
  await page.getByTestId('PrimaryBusiness').fill('Fishing');
  if (isPhone) await page.getByTestId('Back').tap();
  expect(await page.getByTestId('WorkEntry').textContent()).toBe('WorkEmployer and businessFishing');

  await page.getByTestId('NeuroEntry').tap();
  await page.getByText('Time Last Well Known').waitFor();
  expect(await current()).toEqual(isPhone ? [] : ['NeuroEntry']);
  expect(await page.getByTestId('Save').count()).toBe(isPhone ? 1 : 0);

  await go('/segments');
  await page.getByTestId('NeuroEntry').tap();
  await page.getByText('Time Last Well Known').waitFor();
  await page.getByTestId('Others').tap();
  await page.getByRole('heading', {name: 'Others'}).waitFor();
  if (!isPhone) expect(await current()).toEqual(['NeuroEntry']);
  await page.getByTestId('Back').first().tap();
  await page.getByText('Chart', {exact: true}).waitFor();
  expect(await page.evaluate(() => state().shown.option)).toBe('work');
});
