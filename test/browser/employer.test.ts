/*
 * Fills in the employer of a patient in a new chart at each screen size and expects the entries to
 * be there once the chart has been closed and opened again. A ZIP code is typed on the keyboard,
 * and the state it brings is awaited before the county is chosen. Saving comes before closing,
 * since the last comparison reads a form that has been opened anew.
 */
import {expect} from 'vitest';
import {picture, see, signIn, sizes, test} from './browser';

test.for(sizes)(
  "the patient's employer on a %s: a ZIP code brings city and state, and all is there in the morning",
  async (size, {open}) => {
    const {page} = await open(size);
    const field = (name: string) => page.getByTestId(`Employer${name}`);
    const press = (name: string) => page.getByRole('button', {name, exact: true}).click();
    const toEmployer = async () => {
      await see(page.getByRole('link', {name: /^Timeline/}));
      // Changes the address without loading the page, so the open chart stays in memory.
      await page.evaluate(() => history.pushState({}, '', '/tabs/patientDemographics'));
      await page.getByRole('button', {name: /^Employer/}).click();
    };
    await signIn(page);
    await see(page.getByText('Demoson, Alex'));
    await press('Next');
    await press('Create Chart');
    await toEmployer();
    // Without a ZIP code there is no choice of county, so the field has to be locked here.
    expect(await field('County').isDisabled()).toBe(true);
    await page.getByTestId('Industry').click();
    await page
      .getByTestId(/^Option_/)
      .first()
      .click();
    await page.getByTestId('PrimaryBusiness').fill('Roofs');
    await field('ZipCode').click();
    await page.keyboard.type('49423');
    await page.keyboard.press('Enter');
    await see(field('State').getByText('Michigan'));
    await field('County').click();
    await page.getByRole('searchbox').fill('Ottawa');
    await page.getByTestId(/^Option_/).click();
    // The search has to be gone from the page, or it would still cover the form in the pictures.
    await page.getByRole('searchbox').waitFor({state: 'detached'});
    await picture(page, `employer-${size}`);
    await page.emulateMedia({colorScheme: 'dark'});
    await picture(page, `employer-${size}-dark`);
    await press('Save');
    await see(page.getByText('Patient demographics are saved'));
    await page.getByTestId('Chart').click();
    await press('Close');
    await page.locator('button.report').click();
    await toEmployer();
    // State and county are read as text, while the city and the business are inputs and are read
    // by their value.
    const shown = await Promise.all(['State', 'County'].map(name => field(name).innerText()));
    expect([await page.getByTestId('PrimaryBusiness').inputValue(), await field('City').inputValue(), ...shown]).toEqual([
      'Roofs',
      'Holland',
      expect.stringContaining('Michigan'),
      expect.stringContaining('Ottawa'),
    ]);
  },
);
