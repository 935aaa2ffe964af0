import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import type { Browser, ConsoleMessage, Locator, Page } from 'playwright-core';
import { moveDate, patience } from '../tools/lib/day.cjs';
import { newPhone } from '../tools/lib/phoneBrowser.mjs';
import { AnyPhone, type PhoneOptions, Phones, SHOTS, type Steering, type Text } from './anyPhone';
import { inTime, keepPace } from './inTime';

/** A page of the backend itself: a browser that goes to the address of a call gets the app. */
const NO_APP = '/privacy-policy';
const CONTROLS = [
  'button',
  'link',
  'tab',
  'switch',
  'checkbox',
  'radio',
  'menuitem',
  'option',
  'slider',
] as const;

/** The browser notes every refused call. Refusals belong to the app; gaps in the backend don't. */
const REFUSED_CALL = /^Failed to load resource: .* status of 4\d\d/;

type Operations = Record<string, (...values: unknown[]) => unknown>;

/** Runs in the page, until what the app stores now is stored: each time it may go on with what it has read. */
async function finishStoring(): Promise<void> {
  for (let times = 0; times < 5; times++)
    await new Promise<unknown>((done) => {
      const opening = indexedDB.open('kv');
      opening.onupgradeneeded = () => opening.result.createObjectStore('entries');
      opening.onsuccess = () => {
        const { result: database } = opening;
        const entries = database.transaction('entries', 'readwrite').objectStore('entries');
        entries.count().onsuccess = done;
        database.close();
      };
    });
}

/** The browser's. What only a browser can tell or do stands in its `page`. */
export class Phone extends AnyPhone {
  constructor(
    readonly page: Page,
    address: string,
    phones?: BrowserPhones,
  ) {
    super(address, phones);
  }

  async open(path = '/plan'): Promise<void> {
    await this.#go(path === '/' ? '/?frame=none' : path);
    await this.page.waitForFunction(
      () => 'phone' in globalThis && document.getElementById('root')?.innerText.trim(),
    );
  }

  close = () => this.#go(NO_APP);
  isRunning = () => !this.page.url().endsWith(NO_APP);

  readonly set = new Proxy({} as Steering, {
    get:
      (_, name: string) =>
      (...values: unknown[]) =>
        this.page.evaluate(
          ([operation, given]) =>
            (globalThis as unknown as { phone: Operations }).phone[operation](...given),
          [name, values] as const,
        ),
  });

  async see(text: Text): Promise<void> {
    await this.#expect(this.#shown(text).first(), `to see ${text}`);
  }

  async seeNoMore(text: Text): Promise<void> {
    await this.#expect(this.#shown(text).first(), `${text} to be gone`, 'hidden');
  }

  async read(text: RegExp): Promise<string> {
    await this.see(text);
    return this.#shown(text).first().innerText();
  }

  seesKeptPicture = () =>
    this.page.evaluate(() =>
      [...document.images].some(({ src, naturalWidth }) => /^blob:/.test(src) && naturalWidth > 0),
    );

  /** What was done last is on the screen, and the app knows of it. */
  drawn = () =>
    this.page.evaluate(
      () =>
        new Promise<void>((done) =>
          requestAnimationFrame(() => requestAnimationFrame(() => done())),
        ),
    );

  async press(name: Text): Promise<void> {
    const exact = this.control(name);
    // Its name may go on with whatever else stands on it.
    const begins = `^${String(name).replace(/[.*+?^${}()|[\]\\]/g, '\\$&')}($|([,:.]| ·)\\s)`;
    const named = typeof name === 'string' ? this.control(new RegExp(begins)) : exact;
    await this.#expect(named.first(), `a control named ${name}`);
    // While one screen gives way to another, both may have it.
    await this.until(`only one control is named ${name}`, async () => {
      const controls = await ((await exact.count()) ? exact : named).elementHandles();
      if (controls.length !== 1) return false;
      // Not by its name, which may change before the press: a size joins it once it is known.
      return controls[0].click().then(
        () => true,
        (error: Error) => {
          if (/not attached/.test(error.message)) return false;
          throw error;
        },
      );
    });
  }

  pressNotice = ({ title, body }: { title: string; body: string }) =>
    this.press(`${title}: ${body}`);

  pressFirst = (name: Text) => this.control(name).first().click();

  async hold(name: Text, until: Text): Promise<void> {
    await this.control(name).hover();
    await this.page.mouse.down();
    await this.until(`${name} was held until ${until}`, async () => {
      await this.set.advance(1500);
      return this.#shown(until).first().isVisible();
    });
    await this.page.mouse.up();
  }

  async confirm(name: string): Promise<void> {
    const top = this.page.getByRole('alertdialog').last();
    await top.getByRole('button', { name }).click();
  }

  control(name: Text): Locator {
    const exact = typeof name === 'string';
    return CONTROLS.map((role) => this.page.getByRole(role, { name, exact })).reduce((all, one) =>
      all.or(one),
    );
  }

  async type(label: Text, text: string): Promise<void> {
    const named = this.page.getByRole('textbox', { name: label });
    // A field for a time is none for text.
    const time = this.page.getByLabel(label).and(this.page.locator('input[type=time]'));
    const any = named.or(this.page.getByPlaceholder(label)).or(time);
    const field = any.filter({ visible: true }).first();
    await this.#expect(field, `a field named ${label}`);
    await field.fill(text);
  }

  async screenshot(name: string): Promise<string> {
    const path = join(SHOTS, `${name}.png`);
    mkdirSync(SHOTS, { recursive: true });
    await this.page.screenshot({ path });
    return path;
  }

  keepSecrets = (secrets: Record<string, string>) =>
    this.page.evaluate(async (account) => {
      // As the browser's store of secrets keeps them.
      const open = indexedDB.open('secrets');
      open.onupgradeneeded = () => open.result.createObjectStore('entries');
      const database = await new Promise<IDBDatabase>((done) => {
        open.onsuccess = () => done(open.result);
      });
      const key = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, [
        'encrypt',
        'decrypt',
      ]);
      const sealed = await Promise.all(
        Object.entries(account).map(async ([entry, text]) => {
          const iv = crypto.getRandomValues(new Uint8Array(12));
          const plain = new TextEncoder().encode(text);
          const data = await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, key, plain);
          return [entry, { iv, data }] as const;
        }),
      );
      const change = database.transaction('entries', 'readwrite');
      const entries = change.objectStore('entries');
      entries.put(key, '#key');
      for (const [entry, value] of sealed) entries.put(value, entry);
      await new Promise((done) => (change.oncomplete = done));
      database.close();
    }, secrets);

  async continueWithGoogle(name: string): Promise<void> {
    await this.press('Continue with Google');
    await answerProvider(this, new RegExp(name));
  }

  payByCard = () => this.press('Card that works');

  /** Nobody ends an app in the very moment in which they have typed something. */
  async #go(path: string): Promise<void> {
    if (this.page.url().startsWith(this.address)) await this.page.evaluate(finishStoring);
    await this.page.goto(this.address + path);
  }

  #shown(text: Text): Locator {
    // What somebody typed is no answer of the app.
    const words = this.page.getByText(text).and(this.page.locator(':not(textarea)'));
    return words.or(this.page.getByLabel(text)).filter({ visible: true });
  }

  async #expect(what: Locator, wish: string, state: 'visible' | 'hidden' = 'visible') {
    await what.waitFor({ state, timeout: patience() }).catch(async () => {
      // With the names of the controls, which may say more than what stands on them.
      const shown = await this.page.locator('body').ariaSnapshot();
      throw new Error(`Expected ${wish}. On the screen:\n${shown.slice(0, 3000)}`);
    });
  }
}

/** Presses a button on the page that stands in for the provider's in the browser. */
export async function answerProvider(phone: Phone, button: RegExp | string): Promise<void> {
  const page = phone.page.frameLocator('iframe[title="Sign-in provider"]');
  await page.getByRole('button', { name: button }).click();
}

export class BrowserPhones extends Phones<Phone> {
  constructor(
    private readonly browser: Browser,
    address: string,
    expectedErrors: RegExp[],
  ) {
    super(address, [REFUSED_CALL, ...expectedErrors]);
  }

  protected async unpack(options: PhoneOptions): Promise<Phone> {
    // Sharper pictures take a tenth more of all that the processor does.
    const context = await newPhone(this.browser, { deviceScaleFactor: 1, ...options });
    context.setDefaultTimeout(patience());
    await context.addInitScript(moveDate, this.ahead);
    const page = await context.newPage();
    await keepPace(page);
    // All else that one asks of a page ends by itself.
    const evaluate = page.evaluate.bind(page) as (...given: unknown[]) => Promise<never>;
    page.evaluate = (...given: unknown[]) => inTime('the page to answer', evaluate(...given));
    page.on('pageerror', (error: Error) => this.note(error.stack ?? error.message));
    page.on('console', (said: ConsoleMessage) => {
      if (said.type() === 'error') this.note(`${said.text()} (${said.location().url})`);
    });
    return new Phone(page, this.address, this);
  }

  async letPass(ms: number): Promise<void> {
    await super.letPass(ms);
    // The app's own clock begins anew with each start.
    await Promise.all(this.all.map(({ page }) => page.context().addInitScript(moveDate, ms)));
  }

  async close(): Promise<void> {
    await Promise.all(this.all.map(({ page }) => page.context().close()));
  }
}
