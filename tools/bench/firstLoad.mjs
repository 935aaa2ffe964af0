/*
 * Measures what a browser has to load before the first screen. The app is exported with source
 * maps, then opened once in a browser to learn which scripts really arrive. Their packed sizes are
 * set beside those of an empty app from firstLoad.json, and the largest modules are listed.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { startBackend } from '../lib/backend.mjs';
import { exportApp } from '../lib/browserForm.mjs';
import { firstScripts, packedSize } from '../lib/firstLoad.mjs';
import { moduleOf } from '../lib/moduleSizes.mjs';
import { launchBrowser, newPhone } from '../lib/phoneBrowser.mjs';
import { stop } from '../lib/processes.mjs';
import { readScript } from '../lib/scriptModules.mjs';
import { MODULES } from '../lib/splitScripts.mjs';

const { template } = JSON.parse(readFileSync(new URL('firstLoad.json', import.meta.url), 'utf8'));
const kB = (bytes) => `${Math.round(bytes / 1000)} kB`;

/** Every script that arrives until the first screen stands. */
async function scriptsOfFirstScreen(web, data) {
  const backend = await startBackend({ PORT: '0', WEB: web, DATA: data });
  const browser = await launchBrowser();
  // Paths are decoded because they are joined to the export's folder later, to read the files.
  const paths = new Set();
  const page = await (await newPhone(browser)).newPage();
  // Listens before the page is opened, or the first scripts would be missed.
  page.on('response', (answer) => {
    if (answer.request().resourceType() === 'script')
      paths.add(decodeURI(new URL(answer.url()).pathname));
  });
  // Idle means that no request has run for half a second, so scripts that others load are counted
  // too.
  await page.goto(`${backend.address}/?frame=none`, { waitUntil: 'networkidle' });
  await browser.close();
  await stop(backend);
  return [...paths];
}

function largestModules(web, paths) {
  const sources = JSON.parse(readFileSync(join(web, MODULES), 'utf8'));
  const sizes = new Map();
  for (const path of paths) {
    for (const { id, code } of readScript(readFileSync(join(web, path), 'utf8')).modules) {
      // Several sources can belong to one module, and their lengths are added up. Lengths are
      // characters before gzip.
      const module = moduleOf(sources[id]);
      sizes.set(module, (sizes.get(module) ?? 0) + code.length);
    }
  }
  return [...sizes].sort(([, a], [, b]) => b - a).slice(0, 16);
}

/** What a visitor's browser loads before anything can be seen. */
export async function measure(folder) {
  const web = join(folder, 'web');
  const { code, output } = await exportApp('web', web, '--source-maps');
  if (code !== 0) throw new Error(output);
  const paths = firstScripts(web);
  const screen = await scriptsOfFirstScreen(web, join(folder, 'data'));
  const compare = (bytes, empty) => `${kB(bytes)} (an empty Expo app: ${kB(empty)})`;
  return [
    `First load, after gzip: ${compare(packedSize(web, paths), template.scripts)}`,
    `  with the first screen: ${compare(packedSize(web, screen), template.withFirstScreen)}`,
    '  its largest modules, before gzip:',
    ...largestModules(web, screen).map(([name, size]) => `    ${kB(size).padStart(7)}  ${name}`),
  ];
}
