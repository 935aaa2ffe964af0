import type { BrowserContextOptions } from 'playwright-core';
import { START } from '../tools/lib/day.cjs';
import { type AnyPhone, tellBackend } from './anyPhone';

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
export abstract class Phones<Kind extends AnyPhone> {
  readonly all: Kind[] = [];
  readonly errors: string[] = [];
  /** So many milliseconds are they before the time of this machine. */
  ahead = Date.parse(START) - Date.now();

  constructor(
    readonly address: string,
    private readonly expectedErrors: RegExp[],
  ) {}

  /** An empty one, which notes its errors. */
  protected abstract unpack(options: PhoneOptions): Promise<Kind>;
  abstract close(): Promise<void>;

  /** One more, with the app open. */
  async add(options: PhoneOptions = {}): Promise<Kind> {
    if (!this.all.length) await tellBackend(this.address, 'clock', { now: START });
    const phone = await this.unpack(options);
    this.all.push(phone);
    await phone.open();
    return phone;
  }

  async letPass(ms: number): Promise<void> {
    this.ahead += ms;
    await tellBackend(this.address, 'clock', { addMs: ms });
    await Promise.all(
      this.all.map(async (phone) => {
        for (let left = phone.isRunning() ? ms : 0; left > 0; left -= AT_ONCE)
          await phone.set.advance(Math.min(left, AT_ONCE));
      }),
    );
  }

  /** What went wrong in the app, whatever the journey saw of it. */
  allErrors = async () => this.errors;

  /** An error of the app, which fails the journey. */
  note(error: string): void {
    if (!this.expectedErrors.some((expected) => expected.test(error))) this.errors.push(error);
  }
}
