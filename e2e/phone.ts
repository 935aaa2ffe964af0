import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import type { Locator, Page } from 'playwright-core';
import type { PhoneSteering } from '../src/platform/browserPhone';

const SHOTS = join(__dirname, '../build/shots');
const PATIENCE = 30_000;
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

type Text = string | RegExp;
type Operations = Record<string, (...values: unknown[]) => unknown>;
type Steering = {
  [Name in keyof PhoneSteering]: (
    ...values: Parameters<PhoneSteering[Name]>
  ) => Promise<Awaited<ReturnType<PhoneSteering[Name]>>>;
};

/** A phone with the app on it, as its user sees and handles it. */
export class Phone {
  constructor(
    readonly page: Page,
    readonly address: string,
  ) {}

  /** Opens a page of the app, as if it was started anew. */
  async open(path = '/'): Promise<void> {
    await this.page.goto(this.address + (path === '/' ? '/?frame=none' : path));
    await this.page.waitForFunction(
      () => 'phone' in globalThis && document.getElementById('root')?.innerText.trim(),
    );
  }

  /** What lies outside the app: `phone.set.position({ latitude, longitude })`. */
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

  offline = () => this.set.network('offline');
  online = () => this.set.network('wifi');

  async see(text: Text): Promise<void> {
    await this.#expect(this.#shown(text).first(), `to see ${text}`);
  }

  async seeNoMore(text: Text): Promise<void> {
    await this.#expect(this.#shown(text).first(), `${text} to be gone`, 'hidden');
  }

  /** For what has no words on the screen: a colour, a place, a call that reaches the backend. */
  async until(wish: string, holds: () => Promise<boolean>): Promise<void> {
    const end = Date.now() + PATIENCE;
    while (!(await holds())) {
      if (Date.now() > end) throw new Error(`Waited in vain until ${wish}`);
      await this.page.waitForTimeout(50);
    }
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
    const named = this.page.getByRole('textbox', { name: label });
    const field = named.or(this.page.getByPlaceholder(label)).filter({ visible: true }).first();
    await this.#expect(field, `a field named ${label}`);
    await field.fill(text);
  }

  /** Keeps a picture in build/shots, for people to look at. */
  async screenshot(name: string): Promise<string> {
    const path = join(SHOTS, `${name}.png`);
    mkdirSync(SHOTS, { recursive: true });
    await this.page.screenshot({ path });
    return path;
  }

  #shown(text: Text): Locator {
    // What somebody typed is no answer of the app.
    const words = this.page.getByText(text).and(this.page.locator(':not(textarea)'));
    return words.or(this.page.getByLabel(text)).filter({ visible: true });
  }

  async #expect(what: Locator, wish: string, state: 'visible' | 'hidden' = 'visible') {
    await what.waitFor({ state, timeout: PATIENCE }).catch(async () => {
      const shown = (await this.page.locator('body').innerText()).replace(/\n+/g, '\n');
      throw new Error(`Expected ${wish}. On the screen:\n${shown.slice(0, 1500)}`);
    });
  }
}
