import { join } from 'node:path';
import { startBackend } from '../lib/backend.mjs';
import { browserForm } from '../lib/browserForm.mjs';
import { launchBrowser, newPhone } from '../lib/phoneBrowser.mjs';
import { stop } from '../lib/processes.mjs';

const ROUNDS = 9;
/** In this time the app has asked for what it wants at once. */
const SETTLED_MS = 1500;
/** By then it has loaded the screens that the next press may open, which a phone has from the start. */
const AHEAD_MS = 4500;

/** What the cards say that stand there at once, and those that load when they come near. */
const CARDS = ['Places to check', 'Today', 'Estimated cost', 'Route', 'Trip Chapters'];
const LATE_CARDS = ['Peace of Mind', 'Booking Documents', 'Trips by creators'];

/** The trip as a backend sends it that has something for every card. */
function withEveryCard(trip) {
  const stop = { id: 1, day: 2, name: 'Time Out Market', status: 'needs_review' };
  return {
    ...trip,
    region_alert: { count: 1, correcting: 0, needs_review: 1, destinations: [stop] },
    trip_sections: [
      {
        id: 1,
        section_number: 1,
        title: 'Old streets',
        completed_at: trip.created_at,
        day_itineraries: trip.day_itineraries,
      },
    ],
    booking_documents: [{ id: 1, filename: 'hotel.pdf', file_type: 'pdf', source_type: 'email' }],
  };
}

/** Runs in the page: how long it takes from the next press until all these words stand there. */
function timeNextPress(words) {
  globalThis.timeToShow = new Promise((done) => {
    const begin = () => {
      const start = performance.now();
      const look = () => {
        const text = document.body.textContent;
        if (words.every((word) => text.includes(word))) done(performance.now() - start);
        else requestAnimationFrame(look);
      };
      look();
    };
    addEventListener('click', begin, { capture: true, once: true });
  });
}

async function openList(browser, address) {
  const tsx = await import('tsx/cjs/api');
  const { Phone } = tsx.require('../../e2e/phone.ts', import.meta.url);
  const { signInAs } = tsx.require('../../e2e/signInAs.ts', import.meta.url);
  const page = await (await newPhone(browser)).newPage();
  await page.route(/\/user_trip_preferences\/\d+(\?.*)?$/, async (route) => {
    if (route.request().method() !== 'GET') return route.continue();
    const answer = await route.fetch();
    await route.fulfill({ response: answer, json: withEveryCard(await answer.json()) });
  });
  const phone = new Phone(page, address);
  await phone.open();
  await signInAs(phone, 'maya');
  await phone.open('/my-trips');
  return phone;
}

const firstTrip = (phone) => phone.control(/^View Trip/).first();

async function save(phone) {
  await firstTrip(phone).click();
  await phone.press('More actions');
  await phone.press('Save for offline use');
  await phone.press('Download the trip');
  await phone.see(/^Saved for offline ·/);
}

/** The app has just started: it has to read the trip from its copy. */
async function startAtList(phone) {
  await phone.open('/my-trips');
  await firstTrip(phone).waitFor();
  await phone.page.waitForTimeout(AHEAD_MS);
}

async function timePress(phone, devtools) {
  const { page } = phone;
  const scriptTime = async () => {
    const { metrics } = await devtools.send('Performance.getMetrics');
    return 1000 * metrics.find(({ name }) => name === 'ScriptDuration').value;
  };
  await page.evaluate(timeNextPress, CARDS);
  const before = await scriptTime();
  await firstTrip(phone).click();
  const shown = await page.evaluate(() => globalThis.timeToShow);
  return { shown, script: (await scriptTime()) - before };
}

/** What the page asks of the backend at once, and what only when its traveller reads on. */
async function countCalls(phone, devtools) {
  const { page } = phone;
  const calls = [];
  const note = (request) => {
    if (['fetch', 'xhr'].includes(request.resourceType()))
      calls.push(new URL(request.url()).pathname);
  };
  await startAtList(phone);
  page.on('request', note);
  await timePress(phone, devtools);
  await page.waitForTimeout(SETTLED_MS);
  const atOnce = calls.splice(0);
  await page.mouse.move(195, 600);
  await page.mouse.wheel(0, 5000);
  for (const card of LATE_CARDS) await phone.see(card);
  await page.waitForTimeout(SETTLED_MS);
  page.off('request', note);
  return { atOnce, later: calls };
}

const median = (values) => values.sort((a, b) => a - b)[Math.floor(values.length / 2)];

/** Opening a trip that is on the phone and has something for every card. */
export async function measure(folder) {
  const web = process.env.WEB ?? (await browserForm());
  const backend = await startBackend({ PORT: '0', WEB: web, DATA: join(folder, 'data') });
  const browser = await launchBrowser();
  try {
    const phone = await openList(browser, backend.address);
    await save(phone);
    const devtools = await phone.page.context().newCDPSession(phone.page);
    await devtools.send('Performance.enable', { timeDomain: 'threadTicks' });
    const rounds = [];
    for (let i = 0; i < ROUNDS; i++) {
      await startAtList(phone);
      rounds.push(await timePress(phone, devtools));
    }
    const { atOnce, later } = await countCalls(phone, devtools);
    const ms = (of) => `${Math.round(median(rounds.map((round) => round[of])))} ms`;
    return [
      `Opening a trip that is on the phone, with every card: ${ms('shown')} (wanted: 300 ms)`,
      `  processor time of scripts until then: ${ms('script')}`,
      `  calls at once: ${atOnce.length}`,
      ...atOnce.map((path) => `    ${path}`),
      `  calls when its end comes near: ${later.length}`,
      ...later.map((path) => `    ${path}`),
    ];
  } finally {
    await browser.close();
    await stop(backend);
  }
}
