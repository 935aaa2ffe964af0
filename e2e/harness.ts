import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { after, test } from 'node:test';
import type { Browser, BrowserContext, BrowserContextOptions } from 'playwright-core';
import { startServer } from '../server/startServer';
import { browserForm } from '../tools/lib/browserForm.mjs';
import { launchBrowser, newPhone } from '../tools/lib/phoneBrowser.mjs';
import { Phone } from './phone';

/** The browser notes every refused call. Refusals belong to the app; gaps in the backend don't. */
const REFUSED_CALL = /^Failed to load resource: .* status of 4\d\d/;

interface JourneyOptions extends BrowserContextOptions {
  dark?: boolean;
  tablet?: boolean;
  /** Animations run as on a phone. Otherwise they are reduced, and nothing waits for them. */
  motion?: boolean;
  /** Somebody to whom the app offers its tour. */
  newcomer?: boolean;
  /** How long the backend takes to plan a trip. */
  planSeconds?: number;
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
