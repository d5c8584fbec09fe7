import {expect} from 'vitest';
import type {DemoService} from '../../demo/service';
import {picture, see, signIn, sizes, test} from './browser';
import {press} from './typing';

/** The service delivers these rows in place of a document's own. */
const deliver = (service: DemoService, id: string, entity: readonly unknown[]) => {
  for (const document of service.clientData) if (document.id === id) document.docData = JSON.stringify({entity});
};

test.for(sizes)('a page that cannot be drawn leaves the others in reach, on a %s', async (size, {open}) => {
  const {page, service, errors} = await open(size);
  deliver(service, 'servicemodules', [null]);
  deliver(service, 'tb_mdc_quick', [{id: 1, name: {en: 'Cardiac Arrest'}}]);
  const failed = page.getByText("This page can't be shown");
  await signIn(page);
  await see(failed);
  await press(page, 'Patient Charts');
  await press(page, 'Create Chart');
  await page.getByTestId('Quick Actions').click();
  await see(failed);
  await picture(page, `no-page-${size}`);
  await press(page, 'Chart');
  await see(page.getByRole('link', {name: /^Timeline/}));
  expect(await failed.count()).toBe(0);
  expect(errors.splice(0).join()).toContain('Showing the page /tabs/quickActions');
});
