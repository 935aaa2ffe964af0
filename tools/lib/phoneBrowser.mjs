import { chromium } from 'playwright-core';
import { LAUNCH, findChromium } from './chromium.mjs';

const SIZES = { phone: { width: 390, height: 844 }, tablet: { width: 1024, height: 768 } };

export const launchBrowser = () => chromium.launch({ executablePath: findChromium(), ...LAUNCH });

/** An empty phone, with nothing stored on it. */
export function newPhone(
  browser,
  { dark = false, tablet = false, locale = 'en-US', motion = false, ...more } = {},
) {
  return browser.newContext({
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
}
