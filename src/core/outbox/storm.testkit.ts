import { clock } from '@/platform/clock/clock';
import { files } from '@/platform/files/files';
import { kv } from '@/platform/storage/kv';
import type { KeyValueStore } from '@/platform/storage/kv.types';
import { secrets } from '@/platform/storage/secrets';
import type { User } from '@/records/user';

import { freshFolder, openPhone, startTestServer } from '../../../server/testing/phone';
import { dice, mortalPhone } from './mortalPhone.testkit';

interface Person {
  name: string;
  token: string;
  user: User;
}

type Events = Record<string, () => unknown>;

interface Setting<Feature> {
  /** Requires the feature's modules anew, and starts it. */
  load: () => Feature;
  /** The calls that the backend fails at. */
  calls: string;
  /** Whoever shares the phone. */
  names?: [string, string];
  first?: number;
  storms?: number;
  steps?: number;
}

interface Own {
  kv?: KeyValueStore;
  files?: object;
  /** What happens at each start of the app. */
  wake?: () => Promise<void>;
}

const load = jest.requireActual;
let end = async () => {};

async function openStorm<Feature>(
  seed: number,
  { load: loadFeature, calls, names = ['maya', 'layla'], steps = 40 }: Setting<Feature>,
) {
  const roll = dice(seed);
  const pick = <T>(list: readonly T[]): T => list[Math.floor(roll() * list.length)];
  /** What has happened, for the message of a failure. */
  const story: string[] = [`seed ${seed}`];
  const data = freshFolder();
  const server = await startTestServer({ data });
  const { origin } = server;
  const backend = openPhone(origin);
  const signedIn = async (name: string): Promise<Person> => ({
    name,
    ...(await backend.post('/dev/sample', { name })),
  });
  const people = [await signedIn(names[0]), await signedIn(names[1])];

  const loadApp = () => ({
    ...load<typeof import('../session/session')>('../session/session'),
    ...loadFeature(),
  });
  type App = ReturnType<typeof loadApp>;
  let phone: ReturnType<typeof mortalPhone<App>>;
  let app: App;
  let who = people[0];
  let wake = async (): Promise<void> => void (await phone.until(app.session.start()));

  const misbehave = (rule: object) =>
    backend.post('/dev/misbehave', { match: calls, times: 1, ...rule });

  const storm = {
    roll,
    pick,
    story,
    data,
    origin,
    backend,
    people,
    misbehave,
    get phone() {
      return phone;
    },
    /** A restarted one has modules of its own. */
    get app() {
      return app;
    },
    get who() {
      return who;
    },

    /** With a storage or a start of its own, where the feature needs one. */
    async begin({ wake: ownWake = wake, ...storage }: Own = {}): Promise<void> {
      const own = { kv, secrets, files, ...storage };
      phone = mortalPhone(origin, own, loadApp);
      end = async () => {
        await phone.end();
        await own.kv.removeMany(await own.kv.keys());
        await server.close();
      };
      wake = ownWake;
      await storm.restart();
      await storm.enter(who);
    },
    async restart(): Promise<void> {
      story.push('the app starts');
      app = phone.start();
      await wake();
    },
    async enter(person: Person): Promise<void> {
      who = person;
      Object.assign(who, await signedIn(who.name));
      await phone.until(app.session.signIn(who.token, who.user));
    },
    async changeUser(): Promise<void> {
      await phone.until(app.session.signOut());
      await storm.enter(people.find((one) => one !== who)!);
    },
    /** Lets the work end, unless the app is killed and started anew on the way. Answers which. */
    async survives(work: Promise<unknown>, turns: number, risk = 0.2): Promise<boolean> {
      const killAfter = roll() < risk ? Math.floor(roll() * turns) : Infinity;
      const ended = work.then(() => true);
      if ((await phone.until(ended, killAfter)) !== null) return true;
      await storm.restart();
      return false;
    },

    /** What happens to every feature. */
    trouble: {
      offline: () => phone.connect(false),
      online: () => phone.connect(true),
      lose: () => misbehave({ loseAnswer: true }),
      refuse: () => misbehave({ refuse: true }),
      fail: () => misbehave({ status: pick([500, 502, 503, 429, 408, 401]) }),
      wait: () => clock.advance(roll() * 15 * 60_000),
      kill: (): Promise<void> => storm.restart(),
      /** The app hears of it with its next call. */
      endToken: () => openPhone(origin, who.token).call('DELETE', '/api/mobile/auth/sign_out'),
      changeUser: (): Promise<void> => storm.changeUser(),
    } satisfies Events,

    /** One thing after another: in a `share` of the steps one of `often`, else any. */
    async rage(events: Events, often: string[], share: number): Promise<void> {
      for (let step = 0; step < steps; step++) {
        if (!app.session.store.getState().user) await storm.enter(who);
        const name = pick(roll() < share ? often : Object.keys(events));
        story.push(name);
        await events[name]();
        await phone.rest(Math.floor(roll() * 30));
      }
      await backend.call('DELETE', '/dev/misbehave');
      phone.connect(true);
      story.push('calm');
    },
    /** Each of them has the phone for so long, and nothing goes wrong any more. */
    async settle(ms: number, check?: (person: Person) => Promise<void>): Promise<void> {
      await storm.enter(who);
      for (let left = people.length; left > 0; left--) {
        await phone.calm(ms);
        await check?.(who);
        if (left > 1) await storm.changeUser();
      }
    },
  };
  return storm;
}

/**
 * Plays a feature on a phone whose app dies, whose network comes and goes and whose backend fails, each
 * time in another way. `FROM=149 STORMS=1` plays one of them again.
 */
export function testStorms<Feature>(
  promise: string,
  setting: Setting<Feature>,
  play: (storm: Awaited<ReturnType<typeof openStorm<Feature>>>) => Promise<void>,
): void {
  const first = Number(process.env.FROM ?? setting.first ?? 1);
  const count = Number(process.env.STORMS ?? setting.storms ?? 6);
  afterEach(() => end());
  test.each(Array.from({ length: count }, (_, i) => first + i))(
    `${promise}: storm %i`,
    async (seed) => {
      jest.spyOn(console, 'warn').mockImplementation();
      await play(await openStorm(seed, setting));
    },
  );
}
