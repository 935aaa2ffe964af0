import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import type { Locator, Page } from 'playwright-core';
import type { PhoneSteering } from '../src/platform/steering/steering.web';
import { PATIENCE } from './inTime';
import type { PhoneOptions, Phones } from './phones';

const SHOTS = join(__dirname, '../build/shots');
/** The pace of a backend that plans on call: far longer than any journey takes. */
export const CHAPTER_SECONDS = 3600;
/** In this time the app asks anew for whatever it follows. */
const ASKS_AGAIN = 5000;
/** A page of the backend itself: a browser that goes to the address of a call gets the app. */
export const NO_APP = '/privacy-policy';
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

/** Steers a local backend: see server/dev/devRoutes.ts. */
export async function tellBackend(
  address: string,
  what: 'misbehave' | 'clock' | 'qr' | 'sample' | 'claim',
  body: object,
) {
  const answer = await fetch(`${address}/dev/${what}`, {
    method: 'POST',
    body: JSON.stringify(body),
  });
  return answer.json();
}

/** A phone with the app on it, as its user sees and handles it. */
export class Phone {
  constructor(
    readonly page: Page,
    readonly address: string,
    /** Those of the same journey. */
    private readonly phones?: Phones,
  ) {}

  /** One more phone on the same backend, empty and with the app open: somebody else's, or a second. */
  another = (options?: PhoneOptions): Promise<Phone> => this.phones!.add(options);

  /** Time passes for the backend and for every phone, and stays passed when the app starts anew. */
  letPass = (ms: number): Promise<void> => this.phones!.letPass(ms);

  /** Opens a page of the app, as if it was started anew; "/" is where it starts by itself. */
  async open(path = '/plan'): Promise<void> {
    await this.page.goto(this.address + (path === '/' ? '/?frame=none' : path));
    await this.page.waitForFunction(
      () => 'phone' in globalThis && document.getElementById('root')?.innerText.trim(),
    );
  }

  /** Ends the app. Days can pass without it, while an open one goes through each of its timers. */
  close = () => this.page.goto(this.address + NO_APP);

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

  /** Steers the local backend: see server/dev/devRoutes.ts. */
  tell = (what: Parameters<typeof tellBackend>[1], body: object) =>
    tellBackend(this.address, what, body);

  /** The backend answers as it should again. */
  behave = () => fetch(`${this.address}/dev/misbehave`, { method: 'DELETE' });

  /** A backend that plans on call writes so many chapters, and the app asks for them. */
  async letPlan(chapters = 1): Promise<void> {
    await this.tell('clock', { addMs: chapters * CHAPTER_SECONDS * 1000 });
    await this.set.advance(ASKS_AGAIN);
  }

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

  /** What was done last is on the screen, and the app knows of it. */
  drawn = () =>
    this.page.evaluate(
      () =>
        new Promise<void>((done) =>
          requestAnimationFrame(() => requestAnimationFrame(() => done())),
        ),
    );

  /** Presses what has this name: a button, a link, a tab, a switch. */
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

  /** Answers the question on top. What asked it, or the question before, may have a button of this name. */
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
      // With the names of the controls, which may say more than what stands on them.
      const shown = await this.page.locator('body').ariaSnapshot();
      throw new Error(`Expected ${wish}. On the screen:\n${shown.slice(0, 3000)}`);
    });
  }
}
