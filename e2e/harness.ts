import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { after, test } from 'node:test';
import type { Browser } from 'playwright-core';
import { startServer } from '../server/startServer';
import { browserForm } from '../tools/lib/browserForm.mjs';
import { launchBrowser } from '../tools/lib/phoneBrowser.mjs';
import { inTime } from './inTime';
import { CHAPTER_SECONDS, type Phone } from './phone';
import { type PhoneOptions, Phones } from './phones';

interface JourneyOptions extends PhoneOptions {
  /** The backend plans a trip, or a chapter of a long one, with `phone.letPlan`, and else at once. */
  plansOnCall?: boolean;
  /** Errors in the browser's console that this journey provokes. */
  expectedErrors?: RegExp[];
}

const send = globalThis.fetch;
globalThis.fetch = (...call) => inTime(`an answer from ${String(call[0])}`, send(...call));

/** An app that runs for seconds takes longer to be made faster than that would save. */
const AS_IT_IS = '--js-flags=--no-opt --no-maglev --single-threaded-gc';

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
  // As a whole it may take as long as the machine needs: each of its steps ends in time.
  void test(name, async () => {
    browser ??= launchBrowser(AS_IT_IS);
    const data = mkdtempSync(join(tmpdir(), 'velmora-journey-'));
    const web = process.env.WEB ?? (await browserForm());
    const planSeconds = plansOnCall ? CHAPTER_SECONDS : 0;
    const server = await startServer({ port: 0, data, web, planSeconds });
    const phones = new Phones(await browser, server.origin, expectedErrors);
    const { errors } = phones;
    try {
      await body(await phones.add(options));
      if (errors.length) throw new Error(`Errors in the browser:\n${errors.join('\n')}`);
    } catch (error) {
      for (const [index, phone] of phones.all.entries()) {
        const picture = `failed ${name}${index ? `, phone ${index + 1}` : ''}`;
        // A page that has crashed can't be drawn, and its own error says more.
        await phone.screenshot(picture).catch(() => undefined);
      }
      if (errors.length) console.error(errors.join('\n'));
      throw error;
    } finally {
      await inTime('the phones to close', phones.close());
      await inTime('the backend to close', server.close());
      rmSync(data, { recursive: true, force: true });
    }
  });
}
