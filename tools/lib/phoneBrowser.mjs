import { chromium } from 'playwright-core';
import { LAUNCH, findChromium } from './chromium.mjs';

const SIZES = { phone: { width: 390, height: 844 }, tablet: { width: 1024, height: 768 } };

export const launchBrowser = () => chromium.launch({ executablePath: findChromium(), ...LAUNCH });

/** Runs in the page, before the app asks its store. */
function noteTourAsSeen() {
  const opening = indexedDB.open('kv');
  opening.onupgradeneeded = () => opening.result.createObjectStore('entries');
  opening.onsuccess = () => {
    const write = opening.result.transaction('entries', 'readwrite');
    write.objectStore('entries').put('true', 'tutorial_seen_v1_app_tour');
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
    timezoneId: 'Europe/Lisbon',
    ...more,
  });
  // Otherwise the tour of the app would lie over the first screen.
  if (!newcomer) await phone.addInitScript(noteTourAsSeen);
  return phone;
}
