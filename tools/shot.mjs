// node tools/shot.mjs /plan --type "Where would you like to go?=5 days in Lisbon" --press "Plan Trip" --dark
// A picture of a page of the app. What is typed and pressed happens first, in the order given.
// With --as the phone belongs to somebody of server/dev/sampleAccounts.json, who has trips around today.
// With ADDRESS it is taken from an app that runs already.
import { cpSync, mkdirSync } from 'node:fs';
import { dirname, relative, resolve } from 'node:path';
import { parseArgs } from 'node:util';
import { startBackend } from './lib/backend.mjs';
import { browserForm } from './lib/browserForm.mjs';
import { Hint, command } from './lib/command.mjs';
import { inOwnFolder } from './lib/ownFolder.mjs';
import { preparePackages } from './lib/packages.mjs';

const USE = `Use: node tools/shot.mjs PATH [--type LABEL=TEXT] [--press NAME] [--see TEXT] …
       [--as maya] [--dark] [--ar] [--locale de] [--tablet] [--wait SECONDS] [--out FILE]`;
const flag = { type: 'boolean' };
const text = { type: 'string' };
const many = { type: 'string', multiple: true };
const options = { dark: flag, ar: flag, tablet: flag };
Object.assign(options, {
  as: text,
  locale: text,
  wait: text,
  out: text,
  press: many,
  see: many,
  type: many,
});

/**
 * Parsing is strict by default, so an unknown option or a missing value throws, and the usage is
 * shown along with the reason. The tokens keep the order of the command line, which the values,
 * grouped by option, lose.
 */
function read() {
  try {
    return parseArgs({ allowPositionals: true, tokens: true, options });
  } catch (error) {
    throw new Hint(`${error.message}\n${USE}`);
  }
}

/**
 * Gets every token of the command line. Those of other options, and the path, match none of the
 * three names and pass without effect.
 */
async function act(phone, { name, value }) {
  if (name === 'press') await phone.press(value);
  if (name === 'see') await phone.see(value);
  if (name === 'type') {
    // Only the first equals sign parts label from text: "Sum=a=b" types "a=b" into "Sum".
    const [label, ...words] = value.split('=');
    await phone.type(label, words.join('='));
  }
}

async function takeShot(address) {
  const { values, positionals, tokens } = read();
  const path = positionals[0] ?? '/';
  const { launchBrowser, newPhone } = await import('./lib/phoneBrowser.mjs');
  const tsx = await import('tsx/cjs/api');
  const { Phone } = tsx.require('../e2e/phone.ts', import.meta.url);
  const { signInAs } = tsx.require('../e2e/signInAs.ts', import.meta.url);

  const browser = await launchBrowser();
  try {
    // --ar wins over --locale when both are given.
    const locale = values.ar ? 'ar' : values.locale;
    const context = await newPhone(browser, { dark: values.dark, tablet: values.tablet, locale });
    const page = await context.newPage();
    page.on('pageerror', (error) => console.error(`Error in the page: ${error.message}`));
    page.on('console', (said) => said.type() === 'error' && console.error(said.text()));
    const phone = new Phone(page, address);
    if (values.as) {
      // Signing in works on an open page, so the app is opened once before it and then again at
      // the path wanted.
      await phone.open();
      await signInAs(phone, values.as);
    }
    await phone.open(path);
    // One after the other, since each step may depend on the page that the one before left.
    for (const token of tokens) await act(phone, token);
    await page.waitForLoadState('networkidle');
    await page.waitForTimeout(Number(values.wait ?? 0.5) * 1000);

    // Only flags hold true; texts and lists don't count here. So /plan --dark --as maya is named
    // plan-dark-maya, and the path / alone, which leaves nothing after the trimming, becomes
    // start.
    const kind = Object.keys(values).filter((name) => values[name] === true);
    if (values.as) kind.push(values.as);
    const name = [path.replace(/\W+/g, '-').replace(/^-|-$/g, '') || 'start', ...kind].join('-');
    const shot = await phone.screenshot(name);
    if (!values.out) return shot;
    const out = resolve(values.out);
    mkdirSync(dirname(out), { recursive: true });
    cpSync(shot, out);
    return out;
  } finally {
    // Runs after a failed step too, so that no browser is left behind.
    await browser.close();
  }
}

await command(async () => {
  // The result is dropped: this call only makes wrong arguments fail before the slow preparations.
  // takeShot reads them again.
  read();
  await preparePackages();
  await inOwnFolder(async (data) => {
    const settings = { PORT: '0', DATA: data, PLAN_SECONDS: '0.2' };
    // With ADDRESS set, neither the browser form nor a backend is asked for.
    const address =
      process.env.ADDRESS ??
      (await startBackend({ ...settings, WEB: await browserForm() })).address;
    console.log(relative(process.cwd(), await takeShot(address)));
  });
});
