/*
 * Measures how smoothly the film of a twelve-day trip plays. The trip is planned through the app's
 * own screens and its film is set to the overview. Then frames are counted inside the page for ten
 * seconds, with the thread's processor time read before and after.
 */
import { join } from 'node:path';
import { startBackend } from '../lib/backend.mjs';
import { browserForm } from '../lib/browserForm.mjs';
import { launchBrowser, newPhone } from '../lib/phoneBrowser.mjs';
import { stop } from '../lib/processes.mjs';

const SECONDS = 10;

async function openFilm(page, address) {
  await page.goto(`${address}/plan`);
  await page.getByRole('textbox').fill('12 days in Italy');
  await page.getByRole('button', { name: 'Plan Trip' }).click();
  const lastDay = page.getByRole('button', { name: /^Day 12: / });
  await lastDay.first().waitFor();
  await page.getByRole('button', { name: 'Fly along the route' }).click();
  // A film begins with a day where one stays for long.
  await page.getByRole('button', { name: /^Switch day/ }).click();
  await page.getByRole('radio', { name: 'Overview' }).click();
  await page.getByRole('button', { name: /^Switch day, Overview/ }).waitFor();
  await page.getByRole('button', { name: 'Pause' }).waitFor();
  // By then the first leg is under way, whether the map is drawn or not.
  await page.waitForTimeout(5000);
}

/** Time of the processor that the page's own thread has taken, in milliseconds. */
async function threadTime(devtools) {
  // The browser counts this in seconds and adds up from the start, so only the difference of two
  // readings says anything.
  const { metrics } = await devtools.send('Performance.getMetrics');
  return metrics.find(({ name }) => name === 'TaskDuration').value * 1000;
}

/**
 * Runs in the page, where nothing of this module can be reached: the seconds must come as an
 * argument.
 */
const countFrames = (seconds) =>
  new Promise((done) => {
    const start = performance.now();
    let frames = 0;
    const next = () => {
      const passed = (performance.now() - start) / 1000;
      // The time that really passed goes back too, as the last frame comes a little late: 551
      // frames in 10.02 seconds are 55 a second.
      if (passed >= seconds) return done({ frames, passed });
      frames++;
      requestAnimationFrame(next);
    };
    requestAnimationFrame(next);
  });

/** How smoothly a film of twelve days plays. */
export async function measure(folder) {
  // WEB names a web build that is already there, which saves making one.
  const web = process.env.WEB ?? (await browserForm());
  const backend = await startBackend({
    PORT: '0',
    WEB: web,
    DATA: join(folder, 'film-data'),
    PLAN_SECONDS: '0.2',
  });
  const browser = await launchBrowser();
  try {
    const page = await (await newPhone(browser, { motion: true })).newPage();
    page.setDefaultTimeout(60_000);
    await openFilm(page, backend.address);
    const devtools = await page.context().newCDPSession(page);
    // Must come before the first reading, and makes the times those of the thread instead of the
    // clock.
    await devtools.send('Performance.enable', { timeDomain: 'threadTicks' });
    const before = await threadTime(devtools);
    const { frames, passed } = await page.evaluate(countFrames, SECONDS);
    const spent = (await threadTime(devtools)) - before;
    return [
      'A film of twelve days:',
      `  ${(frames / passed).toFixed(0)} frames a second (wanted: 55)`,
      `  ${(spent / frames).toFixed(1)} ms of the page's thread a frame (wanted: 2 ms)`,
    ];
  } finally {
    await browser.close();
    await stop(backend);
  }
}
