// node tools/shot.mjs /trips --dark --ar --tablet --out trips.png
// A picture of one page of the app. With ADDRESS it is taken from a running one.
import { mkdtempSync, mkdirSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { dirname, join, resolve } from 'node:path';
import { parseArgs } from 'node:util';
import { Hint, command, root } from './lib/command.mjs';
import { startBackend } from './lib/backend.mjs';
import { browserForm } from './lib/browserForm.mjs';
import { launchBrowser, newPhone } from './lib/phoneBrowser.mjs';

const USE =
  'Use: node tools/shot.mjs PATH [--dark] [--ar] [--locale de] [--tablet] [--frame] [--press NAME]… [--wait SECONDS] [--out FILE]';

function options() {
  const flag = { type: 'boolean' };
  const text = { type: 'string' };
  try {
    return parseArgs({
      allowPositionals: true,
      options: {
        dark: flag,
        ar: flag,
        tablet: flag,
        frame: flag,
        locale: text,
        press: { ...text, multiple: true },
        wait: text,
        out: text,
      },
    });
  } catch (error) {
    throw new Hint(`${error.message}\n${USE}`);
  }
}

await command(async () => {
  const { values, positionals } = options();
  const path = positionals[0] ?? '/';
  const kind = Object.keys(values).filter((name) => values[name] === true);
  const name = [path.replace(/\W+/g, '-').replace(/^-|-$/g, '') || 'start', ...kind].join('-');
  const out = values.out ? resolve(values.out) : join(root, 'build/shots', `${name}.png`);
  mkdirSync(dirname(out), { recursive: true });

  const data = mkdtempSync(join(tmpdir(), 'velmora-shot-'));
  const address =
    process.env.ADDRESS ??
    (await startBackend({ PORT: '0', DATA: data, WEB: await browserForm(), PLAN_SECONDS: '1' }))
      .address;
  const browser = await launchBrowser();
  try {
    const locale = values.ar ? 'ar' : values.locale;
    const phone = await newPhone(browser, { dark: values.dark, tablet: values.tablet, locale });
    const page = await phone.newPage();
    page.on('pageerror', (error) => console.error(`Error in the page: ${error.message}`));
    page.on('console', (said) => said.type() === 'error' && console.error(said.text()));
    await page.goto(new URL(path === '/' && !values.frame ? '/?frame=none' : path, address).href);
    await page.waitForLoadState('networkidle');
    for (const control of values.press ?? []) {
      await page
        .getByLabel(control)
        .or(page.getByText(control))
        .filter({ visible: true })
        .first()
        .click();
      await page.waitForLoadState('networkidle');
    }
    await page.waitForTimeout(Number(values.wait ?? 0.5) * 1000);
    await page.screenshot({ path: out });
    console.log(out);
  } finally {
    await browser.close();
    rmSync(data, { recursive: true, force: true });
  }
});
