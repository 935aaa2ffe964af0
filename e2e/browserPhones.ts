import type { Browser, ConsoleMessage } from 'playwright-core';
import { moveDate } from '../tools/lib/day.cjs';
import { newPhone } from '../tools/lib/phoneBrowser.mjs';
import { PATIENCE, inTime } from './inTime';
import { Phone } from './phone';
import { type PhoneOptions, Phones } from './phones';

/** The browser notes every refused call. Refusals belong to the app; gaps in the backend don't. */
const REFUSED_CALL = /^Failed to load resource: .* status of 4\d\d/;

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
    context.setDefaultTimeout(PATIENCE);
    await context.addInitScript(moveDate, this.ahead);
    const page = await context.newPage();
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
