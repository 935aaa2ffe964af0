import type { Browser, BrowserContextOptions, Page } from 'playwright-core';
import { START, moveDate } from '../tools/lib/day.cjs';
import { newPhone } from '../tools/lib/phoneBrowser.mjs';
import { PATIENCE, inTime } from './inTime';
import { NO_APP, Phone, tellBackend } from './phone';

/** The browser notes every refused call. Refusals belong to the app; gaps in the backend don't. */
const REFUSED_CALL = /^Failed to load resource: .* status of 4\d\d/;

/** An open app goes through each of its timers: so much time at once, lest it seems to hang. */
const AT_ONCE = 3_600_000;

export interface PhoneOptions extends BrowserContextOptions {
  dark?: boolean;
  tablet?: boolean;
  /** Animations run as on a phone. Otherwise they are reduced, and nothing waits for them. */
  motion?: boolean;
  /** Somebody to whom the app offers its tutorial. */
  newcomer?: boolean;
}

/** The phones of one journey: one backend answers them, and the same time passes for them all. */
export class Phones {
  readonly all: Phone[] = [];
  readonly errors: string[] = [];
  #ahead = Date.parse(START) - Date.now();

  constructor(
    readonly browser: Browser,
    readonly address: string,
    readonly expectedErrors: RegExp[],
  ) {}

  /** An empty one with the app open. Any error in its console is noted. */
  async add(options: PhoneOptions = {}): Promise<Phone> {
    if (!this.all.length) await tellBackend(this.address, 'clock', { now: START });
    // Sharper pictures take a tenth more of all that the processor does.
    const context = await newPhone(this.browser, { deviceScaleFactor: 1, ...options });
    context.setDefaultTimeout(PATIENCE);
    await context.addInitScript(moveDate, this.#ahead);
    const page = await context.newPage();
    // All else that one asks of a page ends by itself.
    const evaluate = page.evaluate.bind(page) as (...given: unknown[]) => Promise<never>;
    page.evaluate = (...given: unknown[]) => inTime('the page to answer', evaluate(...given));
    this.#watch(page);
    const phone = new Phone(page, this.address, this);
    this.all.push(phone);
    await phone.open();
    return phone;
  }

  async letPass(ms: number): Promise<void> {
    this.#ahead += ms;
    await tellBackend(this.address, 'clock', { addMs: ms });
    await Promise.all(
      this.all.map(async ({ page, set }) => {
        const isOpen = !page.url().endsWith(NO_APP);
        for (let left = isOpen ? ms : 0; left > 0; left -= AT_ONCE)
          await set.advance(Math.min(left, AT_ONCE));
        // The app's own clock begins anew with each start.
        await page.context().addInitScript(moveDate, ms);
      }),
    );
  }

  close = () => Promise.all(this.all.map(({ page }) => page.context().close()));

  #watch(page: Page): void {
    const known = [REFUSED_CALL, ...this.expectedErrors];
    const note = (text: string) => {
      if (!known.some((error) => error.test(text))) this.errors.push(text);
    };
    page.on('pageerror', (error) => note(error.stack ?? error.message));
    page.on('console', (said) => {
      if (said.type() === 'error') note(`${said.text()} (${said.location().url})`);
    });
  }
}
