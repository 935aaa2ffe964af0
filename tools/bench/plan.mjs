import { startBackend } from '../lib/backend.mjs';
import { browserForm } from '../lib/browserForm.mjs';
import { launchBrowser, newPhone } from '../lib/phoneBrowser.mjs';
import { stop } from '../lib/processes.mjs';

const TIMES = 7;
/** A cheap phone is that much slower than the machine of a developer. */
const SLOWER = 4;

/** Runs in the page: presses the button, and waits for the frame that shows the assistant. */
async function timePress(button) {
  const frame = () => new Promise(requestAnimationFrame);
  const start = performance.now();
  button.click();
  while (!document.body.textContent.includes('Planning your trip')) await frame();
  await frame();
  return performance.now() - start;
}

async function pressPlan(browser, address) {
  const page = await (await newPhone(browser, { motion: true })).newPage();
  await page.goto(`${address}/plan`, { waitUntil: 'networkidle' });
  await page.getByRole('textbox').fill('5 days in Lisbon');
  const processor = await page.context().newCDPSession(page);
  await processor.send('Emulation.setCPUThrottlingRate', { rate: SLOWER });
  const time = await page.getByRole('button', { name: 'Plan Trip' }).evaluate(timePress);
  await page.context().close();
  return time;
}

/** How long a traveller looks at a pressed button before something answers. */
export async function measure(folder) {
  const web = process.env.WEB ?? (await browserForm());
  const backend = await startBackend({ PORT: '0', WEB: web, DATA: folder });
  const browser = await launchBrowser();
  try {
    const times = [];
    while (times.length < TIMES) times.push(await pressPlan(browser, backend.address));
    const [median, slowest] = [times.sort((a, b) => a - b)[(TIMES - 1) / 2], times.at(-1)];
    return [
      `From pressing Plan to the assistant's card: ${Math.round(median)} ms (wanted: 200 ms)`,
      `  the slowest of ${TIMES}: ${Math.round(slowest)} ms`,
    ];
  } finally {
    await browser.close();
    await stop(backend);
  }
}
