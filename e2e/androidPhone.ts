import { type ChildProcess, fork } from 'node:child_process';
import { once } from 'node:events';
import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { SharedFile } from '../src/platform/app/launchLinks.types';
import { compileForPhone } from '../tools/lib/androidForm.mjs';
import { TIME_ZONE } from '../tools/lib/day.cjs';
import { TUTORIALS } from '../tools/lib/phoneBrowser.mjs';
import { AnyPhone, type PhoneOptions, Phones, SHOTS, type Steering, type Text } from './anyPhone';
import { inTime } from './inTime';

type Step = [name: string, ...values: unknown[]];

interface Message {
  id: number;
  answer?: unknown;
  error?: string;
  /** Something went wrong in the app, whatever it was asked. */
  wrong?: string;
  /** A regular expression that the app has put together. */
  expression?: string;
}

interface AndroidSteering extends Steering {
  /** What is chosen next among the phone's files or photos. Their paths are their content: `data:,text`. */
  choose: (...files: SharedFile[]) => Promise<void>;
  /** The system closes the app's screen, and its code runs on. */
  closeScreen: () => Promise<void>;
}

/** These are so whether the app runs or not. All else that is done to the phone starts one that has ended. */
const LASTING = ['network', 'position'];

/** A phone with the Android app, which runs in Node: each of its starts is a process of its own. */
export class AndroidPhone extends AnyPhone {
  #app: ChildProcess | null = null;
  readonly #asked = new Map<number, (message: Message) => void>();
  readonly #lasting = new Map<string, Step>();
  /** All that has happened on it. */
  #log = '';

  constructor(
    protected readonly phones: AndroidPhones,
    /** Its storage. */
    private readonly folder: string,
    private readonly options: PhoneOptions,
  ) {
    super(phones.address);
  }

  async open(path = '/plan'): Promise<void> {
    await this.close();
    const link = `mobile://goto?path=${encodeURIComponent(path)}`;
    await this.#start(path === '/' ? [] : [['link', link]]);
    // The app follows the link that has started it after a moment.
    await this.set.advance(1000);
  }

  /** The system starts the app without a screen, to tell where the phone is. */
  async wakeAt(position: { latitude: number; longitude: number }): Promise<void> {
    await this.#start([], 'background');
    await this.set.position(position);
  }

  async #start(begins: Step[], state = 'active'): Promise<void> {
    const { dark, locale = 'en-US', newcomer, timezoneId: TZ = TIME_ZONE } = this.options;
    const app = fork(join(__dirname, 'android/app.mjs'), {
      execArgv: [],
      env: { ...process.env, TZ },
      // Regular expressions travel too.
      serialization: 'advanced',
      stdio: ['ignore', 'pipe', 'pipe', 'ipc'],
    });
    for (const said of [app.stdout!, app.stderr!])
      said.setEncoding('utf8').on('data', (text: string) => (this.#log += text));
    app.on('message', (message: Message) => {
      if (message.wrong) this.phones.note(message.wrong);
      else if (message.expression) this.phones.expressions.add(message.expression);
      else this.#asked.get(message.id)?.(message);
    });
    app.on('exit', () => {
      if (this.#app === app) {
        this.#app = null;
        this.phones.note(`The app has ended by itself:\n${this.#log.slice(-3000)}`);
      }
      // Nobody waits for what it can't answer any more.
      for (const [id, hear] of this.#asked) hear({ id, error: 'The app has ended' });
    });
    this.#app = app;
    app.send({
      build: this.phones.build,
      folder: this.folder,
      apiUrl: this.address,
      ahead: this.phones.ahead,
      begins: [...this.#lasting.values(), ...begins],
      locale,
      state,
      scheme: dark ? 'dark' : 'light',
      seen: newcomer ? [] : TUTORIALS,
    });
    await this.#expect('the app has opened', 'isOpen');
  }

  async #ask<Answer>(verb: string, ...values: unknown[]): Promise<Answer> {
    const app = this.#app;
    if (!app) throw new Error(`The app has ended, and is asked: ${verb}`);
    const id = this.#asked.size;
    const answered = new Promise<Answer>((done, fail) => {
      this.#asked.set(id, ({ answer, error }) =>
        error ? fail(new Error(error)) : done(answer as Answer),
      );
      app.send({ id, verb, values });
    });
    return inTime(`the app to answer: ${verb} ${values.join(', ')}`, answered);
  }

  async close(): Promise<void> {
    const app = this.#app;
    if (!app) return;
    this.#app = null;
    const ended = once(app, 'exit');
    app.disconnect();
    await inTime('the app to end', ended).finally(() => app.kill('SIGKILL'));
  }

  isRunning = () => !!this.#app;

  readonly set = new Proxy({} as AndroidSteering, {
    get:
      (_, name: string) =>
      async (...values: unknown[]) => {
        const isLasting = LASTING.includes(name);
        if (isLasting) this.#lasting.set(name, [name, ...values]);
        if (this.#app) return this.#ask('set', name, ...values);
        if (!isLasting) await this.#start([[name, ...values]]);
      },
  });

  /** Waits until the app does what it is asked for. */
  async #expect(wish: string, verb: string, ...values: unknown[]): Promise<void> {
    const works = () => {
      // What follows on an error would only be waited for in vain.
      if (this.phones.errors.length) throw new Error(`The app fails before ${wish}`);
      return this.#ask<boolean>(verb, ...values);
    };
    await this.until(wish, works).catch(async (error: Error) => {
      const shown = await this.shown().catch(() => 'nothing');
      throw new Error(`${error.message}. On the screen:\n${shown.slice(0, 3000)}`);
    });
  }

  /** All texts in reach, and the names of controls in brackets. */
  shown = () => this.#ask<string>('shown');
  see = (text: Text) => this.#expect(`${text} is seen`, 'sees', text);
  seeNoMore = (text: Text) => this.#expect(`${text} is gone`, 'seesNo', text);
  async read(text: RegExp): Promise<string> {
    await this.see(text);
    return this.#ask('read', text);
  }
  seesKeptPicture = () => this.#ask<boolean>('seesKeptPicture');
  press = (name: Text) => this.#expect(`one control is named ${name}`, 'press', name);
  pressFirst = (name: Text) =>
    this.#expect(`a control is named ${name}`, 'press', name, { isFirst: true });
  hold = (name: Text, until: Text) =>
    this.#expect(`${name} was held until ${until}`, 'press', name, { until });
  /** A question lies over all else, so that only its own buttons are in reach. */
  confirm = this.press;
  type = (label: Text, text: string) =>
    this.#expect(`there is a field named ${label}`, 'type', label, text);

  /** Also starts an app that has ended. */
  async pressNotice({ id }: { id: string }): Promise<void> {
    if (!this.#app) return this.#start([['pressNotice', id]]);
    await this.until(`notice ${id} is shown`, async () =>
      (await this.set.notices()).shown.some((notice) => notice.id === id),
    );
    await this.set.pressNotice(id);
  }

  /** Presses the phone's own button for it. */
  back = () => this.#ask<void>('back');

  /** Makes every gesture that something on the screen waits for, and answers how many there were. */
  gestures = () => this.#ask<number>('gestures');
  /** Runs every file of the app. What asks for something that its build lacks fails the journey. */
  loadAll = () => this.#ask<void>('loadAll');

  keepSecrets = (secrets: Record<string, string>) => this.#ask<void>('keepSecrets', secrets);

  async continueWithGoogle(name: string): Promise<void> {
    await this.#ask('set', 'googleAccount', name.toLowerCase());
    await this.press('Continue with Google');
  }

  payByCard = () => this.#expect('a sheet asks for a card', 'set', 'payByCard');

  /** There is no picture of it, but all its words and what has happened. */
  async screenshot(name: string): Promise<void> {
    const shown = this.#app ? await this.shown() : 'The app is closed.';
    mkdirSync(SHOTS, { recursive: true });
    writeFileSync(join(SHOTS, `${name}.txt`), `${shown}\n\n${this.#log}`);
  }
}

export class AndroidPhones extends Phones<AndroidPhone> {
  /** Regular expressions that the app put together as it ran: no compiler has seen them yet. */
  readonly expressions = new Set<string>();

  constructor(
    /** From tools/lib/androidForm.mjs. */
    readonly build: string,
    private readonly folder: string,
    address: string,
    expectedErrors: RegExp[],
  ) {
    super(address, expectedErrors);
  }

  protected async unpack(options: PhoneOptions): Promise<AndroidPhone> {
    return new AndroidPhone(this, join(this.folder, `phone ${this.all.length + 1}`), options);
  }

  async close(): Promise<void> {
    await Promise.all(this.all.map((phone) => phone.close()));
  }

  allErrors = async () => {
    const script = join(this.folder, 'expressions.js');
    writeFileSync(script, [...this.expressions].map((one) => `(${one});\n`).join(''));
    const { code, output } = await compileForPhone(script);
    return code === 0 ? this.errors : [...this.errors, output];
  };
}
