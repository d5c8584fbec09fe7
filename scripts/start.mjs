/** Builds the application and serves it together with the demo service. */
import {readFileSync} from 'node:fs';
import {fileURLToPath} from 'node:url';
import {buildSite, installPackages} from './setup.mjs';

process.chdir(fileURLToPath(new URL('..', import.meta.url)));
installPackages();
console.log('Building…');
if (!buildSite('dist')) process.exit(1);
const {preview} = await import('vite');
const server = await preview({preview: {host: 'localhost', port: Number(process.env.PORT ?? 4173)}});
/** @type {{users: {username: string, password: string, services: {name: string}[]}[]}} */
const {users} = JSON.parse(readFileSync('demo/users.json', 'utf8'));
console.log('\nMorvix Vyn runs at');
server.printUrls();
console.log('\nDemo sign-ins, user name and password:');
for (const {username, password, services} of users)
  console.log(`  ${username}  ${password}  ${services.map(service => service.name).join(', ') || 'no service'}`);
console.log('\nCtrl+C stops it.');
