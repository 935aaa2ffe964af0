import { mkdirSync, mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { after, test } from 'node:test';
import type {
  Browser,
  BrowserContext,
  BrowserContextOptions,
  Locator,
  Page,
} from 'playwright-core';
import { startServer } from '../server/startServer';
import type { PhoneSteering } from '../src/platform/browserPhone';
import { browserForm } from '../tools/lib/browserForm.mjs';
import { launchBrowser, newPhone } from '../tools/lib/phoneBrowser.mjs';

const SHOTS = join(__dirname, '../build/shots');
const PATIENCE = 15_000;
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

type Text = string | RegExp;
type Steering = {
  [Name in keyof PhoneSteering]: (
    ...values: Parameters<PhoneSteering[Name]>
  ) => Promise<Awaited<ReturnType<PhoneSteering[Name]>>>;
};

interface JourneyOptions extends BrowserContextOptions {
  dark?: boolean;
  tablet?: boolean;
  /** Animations run as on a phone. Otherwise they are reduced, and nothing waits for them. */
  motion?: boolean;
  /** How long the backend takes to plan a trip. */
  planSeconds?: number;
  /** Errors in the browser's console that this journey provokes. */
  expectedErrors?: RegExp[];
}

/** A phone with the app on it, as its user sees and handles it. */
export class Phone {
  constructor(
    readonly page: Page,
    readonly address: string,
  ) {}

  /** Opens a page of the app. The first call is what a newcomer sees. */
  async open(path = '/'): Promise<void> {
    await this.page.goto(this.address + (path === '/' ? '/?frame=none' : path));
    await this.page.waitForFunction(() => 'phone' in globalThis);
  }

  /** Steers the phone around the app: `phone.set.network('offline')`. */
  readonly set = new Proxy({} as Steering, {
    get:
      (_, name: string) =>
      (...values: unknown[]) =>
        this.page.evaluate(
          ([operation, given]) =>
            (
              globalThis as unknown as { phone: Record<string, (...all: unknown[]) => unknown> }
            ).phone[operation](...given),
          [name, values] as const,
        ),
  });

  offline = () => this.set.network('offline');
  online = () => this.set.network('wifi');

  async see(text: Text): Promise<void> {
    await this.#expect(this.#shown(text).first(), `to see ${text}`);
  }

  async seeNoMore(text: Text): Promise<void> {
    await this.#expect(this.#shown(text).first(), `${text} to be gone`, 'hidden');
  }

  /** Presses what has this name: a button, a link, a tab, a switch. */
  async press(name: Text): Promise<void> {
    const control = this.control(name);
    await this.#expect(control.first(), `a control named ${name}`);
    await control.click({ timeout: PATIENCE });
  }

  control(name: Text): Locator {
    const exact = typeof name === 'string';
    return CONTROLS.map((role) => this.page.getByRole(role, { name, exact })).reduce((all, one) =>
      all.or(one),
    );
  }

  async type(label: Text, text: string): Promise<void> {
    const field = this.page
      .getByRole('textbox', { name: label })
      .or(this.page.getByPlaceholder(label));
    await this.#expect(field.first(), `a field named ${label}`);
    await field.first().fill(text);
  }

  /** Keeps a picture in build/shots, for people to look at. */
  async screenshot(name: string): Promise<void> {
    mkdirSync(SHOTS, { recursive: true });
    await this.page.screenshot({ path: join(SHOTS, `${name}.png`) });
  }

  #shown(text: Text): Locator {
    return this.page.getByText(text).or(this.page.getByLabel(text)).filter({ visible: true });
  }

  async #expect(what: Locator, wish: string, state: 'visible' | 'hidden' = 'visible') {
    await what.waitFor({ state, timeout: PATIENCE }).catch(async () => {
      const shown = await this.page.locator('body').innerText();
      throw new Error(
        `Expected ${wish}. On the screen:\n${shown.replace(/\n+/g, '\n').slice(0, 1500)}`,
      );
    });
  }
}

let browser: Promise<Browser> | undefined;
after(async () => (await browser)?.close());

/**
 * One capability from an empty phone to what the traveller wanted, with a backend of its own. Any
 * error in the browser's console fails it.
 */
export function journey(
  name: string,
  body: (phone: Phone) => Promise<void>,
  { planSeconds = 0.2, expectedErrors = [], ...options }: JourneyOptions = {},
): void {
  test(name, { timeout: 180_000 }, async () => {
    browser ??= launchBrowser();
    const data = mkdtempSync(join(tmpdir(), 'velmora-journey-'));
    const web = process.env.WEB ?? (await browserForm());
    const server = await startServer({ port: 0, data, web, planSeconds });
    const context: BrowserContext = await newPhone(await browser, options);
    const page = await context.newPage();
    const phone = new Phone(page, server.origin);

    const errors: string[] = [];
    const note = (text: string) => {
      if (![REFUSED_CALL, ...expectedErrors].some((known) => known.test(text))) errors.push(text);
    };
    page.on('pageerror', (error) => note(error.stack ?? error.message));
    page.on('console', (said) => {
      if (said.type() === 'error') note(`${said.text()} (${said.location().url})`);
    });

    try {
      await phone.open();
      await body(phone);
      if (errors.length) throw new Error(`Errors in the browser:\n${errors.join('\n')}`);
    } catch (error) {
      await phone.screenshot(`failed ${name}`);
      throw error;
    } finally {
      await context.close();
      await server.close();
      rmSync(data, { recursive: true, force: true });
    }
  });
}
