import { execFile } from 'node:child_process';
import { accessSync, constants, existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { promisify } from 'node:util';
import { Hint } from './command.mjs';

/** The first has no windows, tabs and menus, and is a tenth faster for it. */
const NAMES = [
  ...['chromium-headless-shell', 'chromium', 'chromium-browser'],
  ...['google-chrome', 'google-chrome-stable'],
];
const FONTS = ['fonts-noto-cjk', 'fonts-noto-color-emoji'];

function executable(path) {
  try {
    accessSync(path, constants.X_OK);
    return true;
  } catch {
    return false;
  }
}

const onPath = () =>
  NAMES.flatMap((name) => (process.env.PATH ?? '').split(delimiter).map((dir) => join(dir, name)))
    .concat('/Applications/Google Chrome.app/Contents/MacOS/Google Chrome')
    .find(executable);

/** The Chromium of the setting CHROMIUM, or else the machine's own. */
export function findChromium() {
  const named = process.env.CHROMIUM;
  if (named && !executable(named)) {
    throw new Hint(`The setting CHROMIUM names "${named}", which is no program.`);
  }
  const found = named || onPath();
  if (found) return found;
  throw new Hint(
    `The journeys need Chromium: install it (on Debian: apt-get install chromium ${FONTS.join(' ')}), or name one with the setting CHROMIUM.`,
  );
}

let prepared;

/** Where we may, a missing Chromium is installed, with fonts for every language of the app. */
export const prepareChromium = () => (prepared ??= install());

async function install() {
  const isOurs = process.getuid?.() === 0 && existsSync('/usr/bin/apt-get');
  if (process.env.CHROMIUM || onPath() || !isOurs) return;
  console.log('Installing Chromium for the journeys …');
  const env = { ...process.env, DEBIAN_FRONTEND: 'noninteractive' };
  // Another program may be installing something at this moment.
  const options = ['-qq', '-o', 'DPkg::Lock::Timeout=600'];
  const apt = (...args) =>
    promisify(execFile)('apt-get', [...options, ...args], { env }).then(
      () => true,
      ({ stderr }) => void console.error(stderr.trim()),
    );
  const add = (browser) => apt('install', '-y', '--no-install-recommends', browser, ...FONTS);
  await apt('update');
  // Not every system has the first.
  (await add(NAMES[0])) || (await add('chromium'));
}

/** This list takes the place of Playwright's own, which goes on from the third. */
const WITHOUT = [
  // Two more pages for each phone, which nobody sees: they cost a third of all that the browser does.
  ...['WebUIOmniboxPopup', 'WebUIOmniboxAimPopup'],
  ...['AvoidUnnecessaryBeforeUnloadCheckSync', 'DestroyProfileOnBrowserClose', 'HttpsUpgrades'],
  ...['HttpsFirstBalancedModeAutoEnable', 'LensOverlay', 'MediaRouter', 'PaintHolding'],
  ...['SuppressFullscreenFromUnfocusedView', 'ThirdPartyStoragePartitioning'],
  ...['AvoidCorsURLLoaderRestartOnRedirect', 'OptimizationHints', 'NetworkTimeServiceQuerying'],
  ...['AimEnabled', 'PreconnectToSearch'],
];

export const LAUNCH = {
  args: [
    '--use-angle=swiftshader',
    '--enable-unsafe-swiftshader',
    '--ignore-gpu-blocklist',
    // Without a graphics card, pages are put together much cheaper by other means than maps.
    '--disable-gpu-compositing',
    '--use-fake-ui-for-media-stream',
    // Who records the screen gets the page itself.
    '--use-fake-device-for-media-stream=display-media-type=browser',
    '--disable-background-networking',
    '--disable-component-update',
    '--disable-sync',
    '--no-first-run',
    '--disable-quic',
    `--disable-features=${WITHOUT.join()}`,
  ],
};
