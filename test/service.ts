import {expect, vi} from 'vitest';
import {DemoService} from '../demo/service';
import {type ClientDataDocument, ClientDataService} from '../src/reference/clientDataService';
import {clientData} from '../src/reference/importState';
import {SERVICE, signedIn} from './crew';

export type Documents = Readonly<Record<string, readonly object[]>>;
/** The reference documents of the demo service. */
export const demo: Documents = Object.fromEntries(
  new DemoService().clientData.map(({id, docData}) => {
    const {entity, rules} = JSON.parse(docData);
    return [id, entity ?? rules];
  }),
);

export const deliver = (documents: Documents, serviceId = SERVICE) =>
  new ClientDataService(serviceId).addDocs(
    Object.entries(documents).map(([id, rows]): ClientDataDocument => {
      const content = id === 'validation_application' ? {rules: rows} : {entity: rows};
      return {id, createDateTime: '', contentType: 'DATA', contentDataType: 'JSON', ...content};
    }),
  );
/** The blood pressure classes come with every load, whatever the service has. */
export const loaded = ({getState}: ReturnType<typeof signedIn>) =>
  vi.waitFor(() => expect(getState().options.rtsOptions.rtsSysBpOptions).toHaveLength(5), {interval: 5});
/** A medic of a service with these documents has signed in. */
export async function serviceWith(documents: Documents) {
  await deliver(documents);
  const app = signedIn();
  app.dispatch(clientData.do.ON_CLIENT_DATA_IMPORT_SUCCESS());
  await loaded(app);
  return app;
}
