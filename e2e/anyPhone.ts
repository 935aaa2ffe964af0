import { join } from 'node:path';
import type { BrowserContextOptions } from 'playwright-core';
import type { Notice } from '../src/platform/notices/notices.types';
import type { PhoneSteering } from '../src/platform/steering/steering.web';
import { START, patience } from '../tools/lib/day.cjs';

export const SHOTS = join(__dirname, '../build/shots');
/** The pace of a backend that plans on call: far longer than any journey takes. */
export const CHAPTER_SECONDS = 3600;
/** In this time the app asks anew for whatever it follows. */
const ASKS_AGAIN = 5000;
/** An open app goes through each of its timers: so much time at once, lest it seems to hang. */
const AT_ONCE = 3_600_000;

export type Text = string | RegExp;

export type Steering = {
  [Name in keyof PhoneSteering]: (
    ...values: Parameters<PhoneSteering[Name]>
  ) => Promise<Awaited<ReturnType<PhoneSteering[Name]>>>;
};
/** What journeys of the Android app steer too: see android/behaviours. */
type SteeredOnBoth =
  | 'active'
  | 'advance'
  | 'backend'
  | 'hear'
  | 'link'
  | 'network'
  | 'notices'
  | 'position'
  | 'share'
  | 'spoken';

export interface PhoneOptions extends BrowserContextOptions {
  dark?: boolean;
  tablet?: boolean;
  /** Animations run as on a phone. Otherwise they are reduced, and nothing waits for them. */
  motion?: boolean;
  /** Somebody to whom the app offers its tutorial. */
  newcomer?: boolean;
}

/** Steers a local backend: see server/dev/devRoutes.ts. */
export async function tellBackend(
  address: string,
  what: 'misbehave' | 'plain' | 'clock' | 'qr' | 'sample' | 'claim',
  body: object,
) {
  const answer = await fetch(`${address}/dev/${what}`, {
    method: 'POST',
    body: JSON.stringify(body),
  });
  return answer.json();
}

/** A phone with the app on it, as its user sees and handles it: in the browser, or with Android's. */
export abstract class AnyPhone {
  constructor(
    readonly address: string,
    /** Those of the same journey. */
    protected readonly phones?: Phones<AnyPhone>,
  ) {}

  /** What lies outside the app: `phone.set.position({ latitude, longitude })`. */
  abstract readonly set: Pick<Steering, SteeredOnBoth>;

  /** Opens a page of the app, as if it was started anew; "/" is where it starts by itself. */
  abstract open(path?: string): Promise<void>;
  /** Ends the app. Days can pass without it, while an open one goes through each of its timers. */
  abstract close(): Promise<unknown>;
  abstract isRunning(): boolean;

  abstract see(text: Text): Promise<void>;
  abstract seeNoMore(text: Text): Promise<void>;
  /** What stands there, once it does. */
  abstract read(text: RegExp): Promise<string>;
  /** Whether a picture is shown that the phone itself has kept. */
  abstract seesKeptPicture(): Promise<boolean>;
  /** Presses what has this name: a button, a link, a tab, a switch. */
  abstract press(name: Text): Promise<void>;
  /** The same where several have it, such as one for each trip. */
  abstract pressFirst(name: Text): Promise<void>;
  /** Keeps a finger on it until the app says so. */
  abstract hold(name: Text, until: Text): Promise<void>;
  /** Answers the question on top. What asked it, or the question before, may have a button of this name. */
  abstract confirm(name: string): Promise<void>;
  abstract type(label: Text, text: string): Promise<void>;
  /** Presses a notification, once it is shown. */
  abstract pressNotice(notice: Pick<Notice, 'id' | 'title' | 'body'>): Promise<void>;
  /** Keeps what is on the screen in build/shots, for people to look at. */
  abstract screenshot(name: string): Promise<unknown>;

  /** Puts something into the phone's safe, where the app finds it at its next start. */
  abstract keepSecrets(secrets: Record<string, string>): Promise<void>;
  /** Presses the button for it, and chooses whose account it is. */
  abstract continueWithGoogle(name: string): Promise<void>;
  /** Pays in the sheet that opens, with a card that works. */
  abstract payByCard(): Promise<void>;

  /** One more phone on the same backend, empty and with the app open: somebody else's, or a second. */
  another(options?: PhoneOptions): Promise<this> {
    return this.phones!.add(options) as Promise<this>;
  }

  /** By the phone's clock, as long as only the whole journey's time has been moved on. */
  now = () => Date.now() + this.phones!.ahead;

  /** Time passes for the backend and for every phone, and stays passed when the app starts anew. */
  letPass = (ms: number): Promise<void> => this.phones!.letPass(ms);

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

  /** For what has no words on the screen: a colour, a place, a call that reaches the backend. */
  async until(wish: string, holds: () => Promise<boolean>): Promise<void> {
    const end = Date.now() + patience();
    while (!(await holds())) {
      if (Date.now() > end) throw new Error(`Waited in vain until ${wish}`);
      await new Promise((done) => setTimeout(done, 50));
    }
  }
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
