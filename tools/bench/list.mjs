/*
 * Measures how smoothly a list of 500 trips scrolls. The list is opened with made-up trips and
 * scrolled twice: once under a trace, for the script time of each frame, and once while the page
 * itself looks for gaps between rows. Both scrolls are the same gesture, and the second goes on
 * from where the first has ended.
 */
import { join } from 'node:path';
import { startBackend } from '../lib/backend.mjs';
import { browserForm } from '../lib/browserForm.mjs';
import { launchBrowser, newPhone } from '../lib/phoneBrowser.mjs';
import { stop } from '../lib/processes.mjs';
import { scriptPerFrame } from '../lib/scriptPerFrame.mjs';

const TRIPS = 500;
const CITIES = ['Lisbon', 'Rome', 'Kyoto', 'Cairo', 'Mexico City', 'Porto', 'Seoul'];
/**
 * A trip takes the first none to four of these, so rows differ in what they hold.
 */
const TAGS = ['foodie_experiences', 'art_galleries', 'family_friendly', 'hidden_gems', 'couples'];
/** Points a second: faster than anybody reads, as when a thumb flings the list. */
const SPEED = 2400;
/**
 * At this speed a scroll takes ten seconds.
 */
const DISTANCE = 24_000;

/**
 * First and last day both count: trip 5 has five days and runs from day 4 to day 8 from now.
 */
function manyTrips() {
  const day = (ahead) => new Date(Date.now() + ahead * 86_400_000).toISOString().slice(0, 10);
  return Array.from({ length: TRIPS }, (_, i) => ({
    id: i + 1,
    name: `${(i % 9) + 1} days in ${CITIES[i % CITIES.length]}`,
    region: CITIES[i % CITIES.length],
    from_date: day(i),
    to_date: day(i + (i % 9)),
    no_of_days: (i % 9) + 1,
    no_of_adults: (i % 3) + 1,
    no_of_kids: i % 4,
    focus_tags: TAGS.slice(0, i % TAGS.length),
    created_at: new Date().toISOString(),
    updated_at: new Date().toISOString(),
  }));
}

async function openList(browser, address) {
  const tsx = await import('tsx/cjs/api');
  const { Phone } = tsx.require('../../e2e/phone.ts', import.meta.url);
  const { signInAs } = tsx.require('../../e2e/signInAs.ts', import.meta.url);
  const page = await (await newPhone(browser)).newPage();
  // Page 1 brings all trips at once, and any other page is empty, so the list ends there.
  await page.route(/user_trip_preferences\?page=/, (route) =>
    route.fulfill({ json: { trips: /page=1$/.test(route.request().url()) ? manyTrips() : [] } }),
  );
  const phone = new Phone(page, address);
  await phone.open();
  await signInAs(phone, 'noah');
  await phone.open('/my-trips');
  await phone.see(/days in Lisbon/);
  await page.waitForTimeout(1000);
  return page;
}

async function scroll(page) {
  const devtools = await page.context().newCDPSession(page);
  // A negative distance moves down the list. Without a fling nothing moves on after the gesture.
  await devtools.send('Input.synthesizeScrollGesture', {
    x: 195,
    y: 500,
    yDistance: -DISTANCE,
    speed: SPEED,
    preventFling: true,
    gestureSourceType: 'mouse',
  });
}

/** Frames of a scroll in which some part of the list's window held no row. */
async function countBlankFrames(page) {
  await page.evaluate(() => {
    const titles = [...document.querySelectorAll('[role=heading], h1, h2')];
    let cell = titles.find((title) => title.textContent.includes('days in'));
    // The list places its rows absolutely, so the first such element above a title is a row, and
    // its parent holds them all.
    while (getComputedStyle(cell).position !== 'absolute') cell = cell.parentElement;
    const rows = cell.parentElement;
    const seen = { frames: 0, blank: 0 };
    globalThis.blankRows = seen;
    const top = 80;
    const look = () => {
      // Rows need not stand in the document in the order in which they are seen.
      const boxes = [...rows.children]
        .map((row) => row.getBoundingClientRect())
        .sort((a, b) => a.top - b.top);
      let covered = top;
      // Follows the rows down without a gap, give or take 2 pixels. With rows at 60–200, 200–340
      // and 360–500 it stops at 340, and the frame is blank if the window reaches further.
      for (const box of boxes) if (box.top <= covered + 2) covered = Math.max(covered, box.bottom);
      seen.frames++;
      if (covered < innerHeight) seen.blank++;
      requestAnimationFrame(look);
    };
    look();
  });
  await scroll(page);
  return page.evaluate(() => globalThis.blankRows);
}

/** How smoothly a long list of trips scrolls. */
export async function measure(folder) {
  const web = process.env.WEB ?? (await browserForm());
  const backend = await startBackend({ PORT: '0', WEB: web, DATA: join(folder, 'data') });
  const browser = await launchBrowser();
  try {
    const page = await openList(browser, backend.address);
    await browser.startTracing(page, { categories: ['devtools.timeline'] });
    await scroll(page);
    const work = scriptPerFrame(await browser.stopTracing());
    const at = (share) => work[Math.floor(work.length * share)].toFixed(1);
    // Comes after the trace has stopped, as looking at the rows in each frame is script too and
    // would be counted.
    const { frames, blank } = await countBlankFrames(page);
    return [
      `Scrolling ${TRIPS} trips: script of at most ${at(0.95)} ms in 95 of 100 frames (aim: 8 ms)`,
      `  half of them ${at(0.5)} ms, the longest ${work.at(-1).toFixed(1)} ms, ${work.length} frames`,
      `  ${blank} of ${frames} frames had a blank row`,
    ];
  } finally {
    await browser.close();
    await stop(backend);
  }
}
