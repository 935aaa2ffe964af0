/*
 * Measures how much script runs while a finger slides along a price chart. A backend and a browser
 * are started, the chart is opened with made-up prices, and the same slide is done twice, the
 * second time under a trace. The figures come from that trace, and both processes are stopped
 * whatever happens.
 */
import { join } from 'node:path';
import { startBackend } from '../lib/backend.mjs';
import { browserForm } from '../lib/browserForm.mjs';
import { launchBrowser, newPhone } from '../lib/phoneBrowser.mjs';
import { stop } from '../lib/processes.mjs';
import { scriptPerFrame } from '../lib/scriptPerFrame.mjs';

const DAYS = 365;
const FLIGHTS = 3;
const STEPS = 120;

/**
 * Each series ends yesterday and swings by 80 round its own middle: the first between 320 and 480,
 * the third between 440 and 600.
 */
function watchedForAYear() {
  const dayAt = (i) => new Date(Date.now() + i * 86_400_000).toISOString().slice(0, 10);
  const trackings = Array.from({ length: FLIGHTS }, (_, id) => ({
    id: id + 1,
    depart_date: dayAt(30 + id),
    current_price: 400,
    adults: 1,
    price_series: Array.from({ length: DAYS }, (_, i) => ({
      date: dayAt(i - DAYS),
      price: Math.round(400 + 60 * id + 80 * Math.sin(i / 20 + id)),
    })),
  }));
  return { groups: [{ key: 'rome', label: 'London – Rome', currency: 'EUR', trackings }] };
}

/**
 * The route has to be set before the page opens, or the backend would answer the request for
 * prices itself.
 */
async function openChart(browser, address) {
  const tsx = await import('tsx/cjs/api');
  const { Phone } = tsx.require('../../e2e/phone.ts', import.meta.url);
  const page = await (await newPhone(browser)).newPage();
  await page.route('**/price_trackings/comparison', (route) =>
    route.fulfill({ json: watchedForAYear() }),
  );
  await new Phone(page, address).open('/search/price-tracking/compare?key=rome');
  const chart = page.getByRole('slider');
  await chart.waitFor();
  await page.waitForTimeout(1000);
  return { page, chart };
}

/** A finger from one end to the other, a step a frame. */
async function readOff(page, chart) {
  const { x, y, width, height } = await chart.boundingBox();
  const devtools = await page.context().newCDPSession(page);
  // The end of a touch must carry no points, so a call without a part sends an empty list.
  const touch = (type, part) =>
    devtools.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: part === undefined ? [] : [{ x: x + part * width, y: y + height / 2 }],
    });
  // A set, so steps that stay on one day count once.
  const days = new Set();
  await touch('touchStart', 0.05);
  for (let i = 1; i <= STEPS; i++) {
    // Runs from 5% of the width to 85%: step 60 of 120 is at 45%.
    await touch('touchMove', 0.05 + (0.8 * i) / STEPS);
    days.add(await chart.getAttribute('aria-valuetext'));
  }
  await touch('touchEnd');
  return days.size;
}

/** How long the app works on each step of a finger that reads a year of prices off their chart. */
export async function measure(folder) {
  const web = process.env.WEB ?? (await browserForm());
  const backend = await startBackend({ PORT: '0', WEB: web, DATA: join(folder, 'data') });
  const browser = await launchBrowser();
  try {
    const { page, chart } = await openChart(browser, backend.address);
    // A first pass without a trace, so that code which runs for the first time does not count.
    await readOff(page, chart);
    await browser.startTracing(page, { categories: ['devtools.timeline'] });
    const days = await readOff(page, chart);
    const work = scriptPerFrame(await browser.stopTracing());
    const at = (share) => work[Math.floor(work.length * share)].toFixed(1);
    return [
      `Reading ${FLIGHTS} prices of a year off their chart: script of at most ${at(0.95)} ms in 95 of 100 steps (aim: 16 ms)`,
      `  half of them ${at(0.5)} ms, the longest ${work.at(-1).toFixed(1)} ms, ${days} days read`,
    ];
  } finally {
    await browser.close();
    await stop(backend);
  }
}
