import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { after, test } from 'node:test';
import type { Browser, BrowserContext, BrowserContextOptions } from 'playwright-core';
import { startServer } from '../server/startServer';
import { browserForm } from '../tools/lib/browserForm.mjs';
import { launchBrowser, newPhone } from '../tools/lib/phoneBrowser.mjs';
import { CHAPTER_SECONDS, PATIENCE, Phone } from './phone';

/** The browser notes every refused call. Refusals belong to the app; gaps in the backend don't. */
const REFUSED_CALL = /^Failed to load resource: .* status of 4\d\d/;

/**
 * Each journey begins at this moment, so that neither the season nor midnight changes what it meets:
 * on a Wednesday in winter, when hardly anybody on earth has another date.
 */
const START = Date.parse('2026-12-09T10:30:00Z');

/** Runs in the page, before anything else. A text, since what tsx makes of functions needs its own helpers. */
const moveDate = (ahead: number) => `{
  const now = Date.now;
  Date.now = () => now() + ${ahead};
  globalThis.Date = new Proxy(Date, {
    construct: (Real, given) => new Real(...(given.length ? given : [Date.now()])),
  });
}`;

interface JourneyOptions extends BrowserContextOptions {
  dark?: boolean;
  tablet?: boolean;
  /** Animations run as on a phone. Otherwise they are reduced, and nothing waits for them. */
  motion?: boolean;
  /** Somebody to whom the app offers its tour. */
  newcomer?: boolean;
  /** The backend plans a trip, or a chapter of a long one, with `phone.letPlan`, and else at once. */
  plansOnCall?: boolean;
  /** Errors in the browser's console that this journey provokes. */
  expectedErrors?: RegExp[];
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
  { plansOnCall = false, expectedErrors = [], ...options }: JourneyOptions = {},
): void {
  test(name, { timeout: 10 * PATIENCE }, async () => {
    browser ??= launchBrowser();
    const data = mkdtempSync(join(tmpdir(), 'velmora-journey-'));
    const web = process.env.WEB ?? (await browserForm());
    const planSeconds = plansOnCall ? CHAPTER_SECONDS : 0;
    const server = await startServer({ port: 0, data, web, planSeconds });
    const context: BrowserContext = await newPhone(await browser, options);
    context.setDefaultTimeout(PATIENCE);
    await context.addInitScript({ content: moveDate(START - Date.now()) });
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
      await phone.tell('clock', { now: new Date(START) });
      await phone.open();
      await body(phone);
      if (errors.length) throw new Error(`Errors in the browser:\n${errors.join('\n')}`);
    } catch (error) {
      // A page that has crashed can't be drawn, and its own error says more.
      await phone.screenshot(`failed ${name}`).catch(() => undefined);
      if (errors.length) console.error(errors.join('\n'));
      throw error;
    } finally {
      await context.close();
      await server.close();
      rmSync(data, { recursive: true, force: true });
    }
  });
}
