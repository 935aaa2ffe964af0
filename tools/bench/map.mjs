import { join } from 'node:path';
import { startBackend } from '../lib/backend.mjs';
import { browserForm } from '../lib/browserForm.mjs';
import { launchBrowser, newPhone } from '../lib/phoneBrowser.mjs';
import { stop } from '../lib/processes.mjs';

const STOPS = 30;
const LONGEST_MS = 20_000;
const SCRIPT = new Set(['FireAnimationFrame', 'EventDispatch', 'TimerFire', 'FunctionCall']);
const CATEGORIES = ['devtools.timeline', 'disabled-by-default-devtools.timeline.frame'];

/** A trip of many days, whose map has a marker a day. */
async function openTrip(page, address) {
  await page.goto(`${address}/plan`);
  await page.getByRole('textbox').fill(`${STOPS} days in Italy`);
  await page.getByRole('button', { name: 'Plan Trip' }).click();
  await page
    .getByRole('button', { name: new RegExp(`^Day ${STOPS}: `) })
    .first()
    .waitFor();
  await page.getByRole('button', { name: 'Open the map full screen' }).click();
  const map = page.getByRole('dialog').getByRole('region', { name: 'Map' });
  await map.waitFor();
  await page.getByRole('dialog').getByRole('progressbar').waitFor({ state: 'detached' });
  return map;
}

/** Moves the map in circles, as a thumb does that looks round. */
async function moveMap(page, map) {
  const { x, y, width, height } = await map.boundingBox();
  const at = (turn) => [
    x + width / 2 + Math.cos(turn) * width * 0.3,
    y + height / 2 + Math.sin(turn) * height * 0.3,
  ];
  await page.mouse.move(...at(0));
  await page.mouse.down();
  // Without a graphics card each step waits for a map that takes long to draw.
  const end = Date.now() + LONGEST_MS;
  for (let step = 0; step < 240 && Date.now() < end; step++) {
    await page.mouse.move(...at(step / 15));
    await page.waitForTimeout(12);
  }
  await page.mouse.up();
}

/** Processor time in milliseconds that the page's scripts took for each frame, least first. */
function scriptByFrame(events) {
  const frames = events.filter(({ name }) => name === 'BeginMainThreadFrame');
  const threadOf = ({ pid, tid }) => `${pid} ${tid}`;
  const countOf = (thread) => frames.filter((frame) => threadOf(frame) === thread).length;
  const [page] = [...new Set(frames.map(threadOf))].sort((a, b) => countOf(b) - countOf(a));
  const starts = frames
    .filter((frame) => threadOf(frame) === page)
    .map(({ ts }) => ts)
    .sort((a, b) => a - b);
  const spent = starts.map(() => 0);
  const work = events
    .filter((event) => threadOf(event) === page && event.ph === 'X' && SCRIPT.has(event.name))
    .sort((a, b) => a.ts - b.ts);
  let end = 0;
  let frame = 0;
  for (const { ts, dur, tdur } of work) {
    // What runs inside other work is counted with it.
    if (ts < end) continue;
    end = ts + dur;
    while (starts[frame + 1] <= ts) frame++;
    spent[frame] += (tdur ?? dur) / 1000;
  }
  return spent.sort((a, b) => a - b);
}

/** What it costs to move a map with many markers. */
export async function measure(folder) {
  const web = process.env.WEB ?? (await browserForm());
  const backend = await startBackend({
    PORT: '0',
    WEB: web,
    DATA: join(folder, 'map-data'),
    PLAN_SECONDS: '0.2',
  });
  const browser = await launchBrowser();
  try {
    const page = await (await newPhone(browser)).newPage();
    page.setDefaultTimeout(60_000);
    const map = await openTrip(page, backend.address);
    await browser.startTracing(page, { categories: CATEGORIES });
    await moveMap(page, map);
    const { traceEvents } = JSON.parse((await browser.stopTracing()).toString());
    const spent = scriptByFrame(traceEvents);
    const share = (part) => spent[Math.floor((spent.length - 1) * part)].toFixed(1);
    return [
      `Moving a map with ${STOPS} stops, script a frame (${spent.length} frames):`,
      `  half of them up to ${share(0.5)} ms, 95 of 100 up to ${share(0.95)} ms (wanted: 8 ms)`,
    ];
  } finally {
    await browser.close();
    await stop(backend);
  }
}
