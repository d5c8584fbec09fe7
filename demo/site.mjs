/*
 * Reads a whole built folder into memory once, compresses it ahead, and returns a listener that
 * finds each request in that map by its path. A later change on disk shows only after a new
 * handler is made.
 */
import {readdirSync, readFileSync, statSync} from 'node:fs';
import {extname, join, sep} from 'node:path';
import {gzipSync} from 'node:zlib';

const PICTURES = {'.png': 'image/png', '.jpg': 'image/jpeg'};
/** @type {Record<string, string>} */
const TYPES = {
  ...PICTURES,
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.svg': 'image/svg+xml',
  '.webmanifest': 'application/manifest+json',
  '.wasm': 'application/wasm',
};
/**
 * The same text stands in PAGE_POLICY of service.ts; the two have to change together.
 */
const POLICY = "script-src 'self' 'wasm-unsafe-eval'; style-src 'self'; object-src 'none'; base-uri 'none'";

/**
 * Serves a built site from memory. A path without an extension is a page of the application.
 * @param {string} folder
 * @returns {import('node:http').RequestListener}
 */
export function siteHandler(folder) {
  const names = readdirSync(folder, {recursive: true}).map(String);
  const files = new Map(
    names
      .filter(name => statSync(join(folder, name)).isFile())
      .map(name => {
        const content = readFileSync(join(folder, name));
        // Windows separators become slashes to match URL paths. PNG and JPEG are compressed
        // already, so they get no gzip copy.
        return [`/${name.split(sep).join('/')}`, {content, gzip: extname(name) in PICTURES ? undefined : gzipSync(content)}];
      }),
  );
  return (request, response) => {
    const {pathname} = new URL(request.url ?? '/', 'http://localhost');
    // `/tabs/vitals` gets index.html and the application finds the page; a missing `/a.js` gets
    // 404 and not HTML.
    const name = extname(pathname) ? pathname : '/index.html';
    const file = files.get(name);
    if (!file) return void response.writeHead(404, {'content-type': 'text/plain'}).end('Not found');
    const gzip = request.headers['accept-encoding']?.includes('gzip') ? file.gzip : undefined;
    response.writeHead(200, {
      'content-type': TYPES[extname(name)] ?? 'application/octet-stream',
      'content-security-policy': POLICY,
      'cache-control': 'no-cache',
      ...(gzip && {'content-encoding': 'gzip'}),
    });
    response.end(gzip ?? file.content);
  };
}
