/*
 * Measures how long the app takes from a chosen photo of a menu to its translation, and how long
 * the page stands still meanwhile. One browser page is led to the picture translation, then gets
 * the same enlarged photo several times, so only the first round meets a cold reader. `notePauses`
 * and `timeWords` run inside the page and leave their findings in its globals, where `translate`
 * collects them after each photo.
 */
import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { startBackend } from '../lib/backend.mjs';
import { browserForm } from '../lib/browserForm.mjs';
import { launchBrowser, newPhone } from '../lib/phoneBrowser.mjs';
import { stop } from '../lib/processes.mjs';

/**
 * Has to be odd, as the median is the entry at (ROUNDS - 1) / 2: index 2 of five sorted times.
 */
const ROUNDS = 5;
const MENU = 'e2e/pictures/chineseMenu.jpg';
/**
 * Has to appear in the page letter for letter: `timeWords` looks for it in each frame and sets no
 * limit of its own.
 */
const FIRST_LINE = 'Old Street Sichuan Restaurant';
/** What stands there only when the whole menu is translated. */
const END = 'Clear & Take Another';

/** Runs in every page from its start. */
function notePauses() {
  globalThis.pauses = [];
  // Browsers report only tasks of 50 ms or more here, so a smooth round leaves the list empty.
  new PerformanceObserver((list) => {
    globalThis.pauses.push(...list.getEntries().map(({ duration }) => duration));
  }).observe({ type: 'longtask', buffered: true });
}

/** Runs in the page: when each of these words stands there, after a photo was chosen. */
function timeWords(words) {
  const start = performance.now();
  // Drops what opening the app or the round before left behind.
  globalThis.pauses.length = 0;
  // Kept in a global instead of returned: `page.evaluate` would wait for a returned promise, and
  // the photo is chosen only after this call.
  globalThis.timesOfWords = Promise.all(
    words.map(
      (word) =>
        new Promise((done) => {
          const look = () => {
            if (document.body.textContent.includes(word)) done(performance.now() - start);
            else requestAnimationFrame(look);
          };
          look();
        }),
    ),
  );
}

async function openTranslator(browser, address) {
  const tsx = await import('tsx/cjs/api');
  const { Phone } = tsx.require('../../e2e/phone.ts', import.meta.url);
  const page = await (await newPhone(browser)).newPage();
  // Comes before `open`, since an init script reaches only pages loaded after it was added.
  await page.addInitScript(notePauses);
  const phone = new Phone(page, address);
  await phone.open('/');
  await phone.set.room({ memory: 8, storage: 20 });
  await phone.press(/^Translate/);
  await phone.press(/^Picture Translation/);
  await phone.press(/^Download Nuvi/);
  await phone.see('Nuvi answers when there’s no signal.');
  await phone.press('Close');
  await phone.press(/^Picture Translation/);
  await phone.press('Skip');
  return phone;
}

/** Runs in a page: a picture with as many pixels as phones take. */
async function enlarge(jpeg) {
  const drawn = await (await fetch(`data:image/jpeg;base64,${jpeg}`)).blob();
  // With only the width given, the height follows in proportion: 1000 x 1500 becomes 3000 x 4500.
  const picture = await createImageBitmap(drawn, { resizeWidth: 3000 });
  const canvas = new OffscreenCanvas(picture.width, picture.height);
  canvas.getContext('bitmaprenderer').transferFromImageBitmap(picture);
  const photo = await canvas.convertToBlob({ type: 'image/jpeg', quality: 0.9 });
  // A plain array of numbers survives the way out of the page, which a blob wouldn't.
  return [...new Uint8Array(await photo.arrayBuffer())];
}

async function photograph(browser, drawn, photo) {
  const page = await browser.newPage();
  writeFileSync(photo, Buffer.from(await page.evaluate(enlarge, readFileSync(drawn, 'base64'))));
  await page.close();
}

async function translate(phone, photo) {
  const { page } = phone;
  // Begins to listen before the press, or the event could be missed; awaiting it here would block
  // the press that causes it.
  const chooser = page.waitForEvent('filechooser');
  await phone.press('Gallery');
  const files = await chooser;
  await page.evaluate(timeWords, [FIRST_LINE, END]);
  await files.setFiles(photo);
  const [first, whole] = await page.evaluate(() => globalThis.timesOfWords);
  const pauses = await page.evaluate(() => globalThis.pauses);
  // Leaves the result, so that the next round doesn't find the words of this one and stop at once.
  await phone.press(END);
  return { first, whole, pause: Math.max(0, ...pauses) };
}

/** How long a traveller waits for a photographed menu, and whether the app answers meanwhile. */
export async function measure(folder) {
  const web = process.env.WEB ?? (await browserForm());
  const backend = await startBackend({ PORT: '0', WEB: web, DATA: join(folder, 'data') });
  const browser = await launchBrowser();
  try {
    const phone = await openTranslator(browser, backend.address);
    const rounds = [];
    const photo = join(folder, 'menu.jpg');
    await photograph(browser, MENU, photo);
    while (rounds.length < ROUNDS) rounds.push(await translate(phone, photo));
    const [{ first: cold }] = rounds;
    const median = (of) => rounds.map((round) => round[of]).sort((a, b) => a - b)[(ROUNDS - 1) / 2];
    const seconds = (ms) => `${(ms / 1000).toFixed(1)} s`;
    return [
      `From the photo of a menu to its first translated line: ${seconds(median('first'))}`,
      `  the first photo, with the reader still to be loaded: ${seconds(cold)}`,
      `  the whole menu: ${seconds(median('whole'))}`,
      `  the longest pause of the page: ${Math.round(median('pause'))} ms (wanted: 100 ms)`,
    ];
  } finally {
    await browser.close();
    await stop(backend);
  }
}
