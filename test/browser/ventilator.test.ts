/*
 * Records two ventilator entries on one chart and checks that the second shows the first one's
 * settings as previous values and can copy them. The first must be saved before the second begins.
 */
import {picture, see, sizes, test} from './browser';
import {pick, press, shows, toCharts, type} from './typing';

test.for(sizes)('ventilator settings stand beside those that they change on a %s', async (size, {open}) => {
  const {page} = await open(size);
  await toCharts(page);
  await press(page, 'Create Chart');
  await page.getByText('Timeline').tap();
  const begin = async () => {
    await page.getByTestId('AddAction').tap();
    await page.getByText('Ventilator', {exact: true}).tap();
  };
  await begin();
  await pick(page, 'Mode', 'SIMV');
  await type(page, 'Tidal Volume', '450');
  await press(page, 'Date & Time: add current time');
  await page.getByTestId('Save').tap();

  await begin();
  await press(page, 'Changes');
  const volume = page.getByRole('group', {name: 'Tidal Volume', exact: true});
  await see(volume.getByText('Previous 450 mL'));
  // Nothing was typed into this second entry, so SIMV and 450 can only come from the first.
  await press(page, 'Copy Previous');
  await shows(page, 'Mode', 'SIMV');
  await see(volume.getByRole('button', {name: 'Changed To 450 mL', exact: true}));
  await page.getByRole('switch', {name: 'F°'}).scrollIntoViewIfNeeded();
  await picture(page, `ventilator-${size}`);
});
