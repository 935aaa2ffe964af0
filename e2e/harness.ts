import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { after, test } from 'node:test';
import type { Browser } from 'playwright-core';
import { startServer } from '../server/startServer';
import { browserForm } from '../tools/lib/browserForm.mjs';
import { launchBrowser } from '../tools/lib/phoneBrowser.mjs';
import { type AndroidPhone, AndroidPhones } from './androidPhone';
import { type AnyPhone, CHAPTER_SECONDS, type PhoneOptions } from './anyPhone';
import { inTime } from './inTime';
import { BrowserPhones, type Phone } from './phone';

interface JourneyOptions extends PhoneOptions {
  /** The backend plans a trip, or a chapter of a long one, with `phone.letPlan`, and else at once. */
  plansOnCall?: boolean;
  /** Errors of the app that this journey provokes. */
  expectedErrors?: RegExp[];
}
type Body<Kind> = (phone: Kind) => Promise<void>;

const send = globalThis.fetch;
globalThis.fetch = (...call) => inTime(`an answer from ${String(call[0])}`, send(...call));

/** An app that runs for seconds takes longer to be made faster than that would save. */
const AS_IT_IS = '--js-flags=--no-opt --no-maglev --single-threaded-gc';

let browser: Promise<Browser> | undefined;
after(async () => (await browser)?.close());

/** The builds that the journeys go through: the one for Android, or the browser's. */
const { ANDROID, WEB } = process.env;

/**
 * One capability from an empty phone to what the traveller wanted, with a backend of its own. Any error
 * of the app fails it. It goes through the browser form. With `android: true` it goes through the Android
 * app as well, and with `'only'` through nothing else.
 */
export function journey(
  name: string,
  body: Body<AnyPhone>,
  options: JourneyOptions & { android: true },
): void;
export function journey(
  name: string,
  body: Body<AndroidPhone>,
  options: JourneyOptions & { android: 'only' },
): void;
export function journey(name: string, body: Body<Phone>, options?: JourneyOptions): void;
export function journey(
  name: string,
  body: Body<never>,
  {
    android,
    plansOnCall = false,
    expectedErrors = [],
    ...options
  }: JourneyOptions & { android?: true | 'only' } = {},
): void {
  if (ANDROID ? !android : android === 'only') return;
  // As a whole it may take as long as the machine needs: each of its steps ends in time.
  void test(name, async () => {
    const data = mkdtempSync(join(tmpdir(), 'velmora-journey-'));
    const web = ANDROID ?? WEB ?? (await browserForm());
    const planSeconds = plansOnCall ? CHAPTER_SECONDS : 0;
    const server = await startServer({ port: 0, data, web, planSeconds });
    const phones = ANDROID
      ? new AndroidPhones(ANDROID, data, server.origin, expectedErrors)
      : new BrowserPhones(
          await (browser ??= launchBrowser(AS_IT_IS)),
          server.origin,
          expectedErrors,
        );
    try {
      await body((await phones.add(options)) as never);
      const errors = await phones.allErrors();
      if (errors.length) throw new Error(`Errors in the app:\n${errors.join('\n')}`);
    } catch (error) {
      for (const [index, phone] of phones.all.entries()) {
        const picture = `failed ${name}${index ? `, phone ${index + 1}` : ''}`;
        // A page that has crashed can't be drawn, and its own error says more.
        await phone.screenshot(picture).catch(() => undefined);
      }
      if (phones.errors.length) console.error(phones.errors.join('\n'));
      throw error;
    } finally {
      await inTime('the phones to close', phones.close());
      await inTime('the backend to close', server.close());
      rmSync(data, { recursive: true, force: true });
    }
  });
}
