import { chromium } from 'playwright-core';
import { LAUNCH, findChromium } from './chromium.mjs';
import { TIME_ZONE } from './day.cjs';

const SIZES = { phone: { width: 390, height: 844 }, tablet: { width: 1024, height: 768 } };

/** Only a browser that doesn't start at all takes as long as this. */
const LAUNCH_MS = 180_000;

export const launchBrowser = (...more) =>
  chromium.launch({
    executablePath: findChromium(),
    timeout: LAUNCH_MS,
    ...LAUNCH,
    args: [...LAUNCH.args, ...more],
  });

export const TUTORIALS = [
  'app_tour',
  'my_trips_page',
  'trip_modify_page',
  'trip_animation_view',
  'summary_page',
];

/** Runs in the page, before the app asks its store. */
function noteTutorialsAsSeen(tutorials) {
  const opening = indexedDB.open('kv');
  opening.onupgradeneeded = () => opening.result.createObjectStore('entries');
  opening.onsuccess = () => {
    const entries = opening.result.transaction('entries', 'readwrite').objectStore('entries');
    for (const tutorial of tutorials) entries.put('true', `tutorial_seen_v1_${tutorial}`);
  };
}

/** An empty phone, with nothing stored on it but that its user knows the app, unless `newcomer`. */
export async function newPhone(
  browser,
  {
    dark = false,
    tablet = false,
    locale = 'en-US',
    motion = false,
    newcomer = false,
    ...more
  } = {},
) {
  const phone = await browser.newContext({
    viewport: SIZES[tablet ? 'tablet' : 'phone'],
    deviceScaleFactor: 2,
    isMobile: true,
    hasTouch: true,
    colorScheme: dark ? 'dark' : 'light',
    reducedMotion: motion ? 'no-preference' : 'reduce',
    locale,
    timezoneId: TIME_ZONE,
    ...more,
  });
  // Otherwise tutorials would lie over the screens.
  if (!newcomer) await phone.addInitScript(noteTutorialsAsSeen, TUTORIALS);
  return phone;
}
