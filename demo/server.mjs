import {createServer} from 'node:http';
import {siteHandler} from './site.mjs';

/** Serves a built site on loopback; port 0 takes a free one. Gives its address. */
export async function serve(/** @type {string} */ folder, port = 0) {
  const server = createServer(siteHandler(folder));
  await new Promise((resolve, reject) => server.once('error', reject).listen(port, '127.0.0.1', () => resolve(undefined)));
  const address = /** @type {import('node:net').AddressInfo} */ (server.address());
  return {
    address: `http://localhost:${address.port}`,
    stop: () =>
      new Promise(resolve => {
        server.close(resolve);
        server.closeAllConnections();
      }),
  };
}
