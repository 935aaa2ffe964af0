import { turns } from '@/core/session/turns.testkit';
import type { User } from '@/records/user';

import { ann, annsPhone, oslo, rome } from './annsPhone.testkit';

const ben: User = { id: 2 };
const guest: User = { id: 7, anonymous: true };

/** The backend, as far as it answers at all. */
function answer(
  answers: Record<string, readonly [status: number, body: unknown]>,
  slowness = 0,
): void {
  globalThis.fetch = async (address, init) => {
    await turns(slowness);
    const call = `${init?.method ?? 'GET'} ${new URL(String(address)).pathname}`;
    const [status, body] = answers[call] ?? [503, {}];
    return Response.json(body, { status });
  };
}
const expired = { 'GET /api/mobile/auth/me': [401, { error: 'expired' }] } as const;
const renewed = {
  'POST /api/mobile/auth/guest/token': [200, { success: true, token: 'guest', user: guest }],
} as const;

let phone: Awaited<ReturnType<typeof annsPhone>>;
beforeEach(async () => {
  for (const say of ['warn', 'log'] as const) jest.spyOn(console, say).mockImplementation();
  phone = await annsPhone();
  answer({});
});
// What begins a little later still belongs to the test.
afterEach(() => phone.clock.advance(5000));

/** What the app remembers while it runs, for whoever looks at its screens. */
async function memory() {
  const { load } = phone;
  const { voicePlans } = load<typeof import('@/talk/plans/voicePlans')>('@/talk/plans/voicePlans');
  const { commandHistory } = load<typeof import('@/talk/history/commandHistory')>(
    '@/talk/history/commandHistory',
  );
  const downloads = load<typeof import('@/talk/downloads/voiceDownloads')>(
    '@/talk/downloads/voiceDownloads',
  );
  const readiness = load<typeof import('@/saving/ready/tripReadiness')>(
    '@/saving/ready/tripReadiness',
  );
  const notices = load<typeof import('@/saving/ready/readinessNotices')>(
    '@/saving/ready/readinessNotices',
  );
  await Promise.all([voicePlans.load(), commandHistory.load(), downloads.loadVoiceDownloads()]);
  await notices.dismissTripCheck({ id: 'none', tripName: '' });
  return JSON.stringify([
    ...[voicePlans.store.state, commandHistory.store.state, downloads.getVoiceDownloads()],
    ...[readiness.getReadiness(), notices.getNotices()],
  ]);
}

interface Change {
  answers?: Parameters<typeof answer>[0];
  /** Before, somebody has looked at everything. */
  seen?: boolean;
  go?: () => Promise<unknown>;
  gone: string[];
}
const everything = ['account', 'trip', 'trips'];
const signOut = () => phone.session.signOut();
const enterBen = () => phone.session.signIn('token of Ben', ben);

test.each<[what: string, change: Change]>([
  [
    'a sign-out right after the start takes all along',
    { go: signOut, gone: [...everything, 'offline_data_owner'] },
  ],
  [
    'so does one after everything was looked at',
    { seen: true, go: signOut, gone: [...everything, 'offline_data_owner'] },
  ],
  ['another account comes while Ann is signed in', { seen: true, go: enterBen, gone: everything }],
  [
    'another account comes after her session has expired',
    { answers: expired, seen: true, go: enterBen, gone: everything },
  ],
  [
    'a guest who takes over from her refused token leaves her trips on the phone',
    { answers: { ...expired, ...renewed }, gone: ['account'] },
  ],
])('%s', async (_what, { answers = {}, seen, go, gone }) => {
  answer(answers);
  const before = await phone.left();
  await phone.session.start();
  if (seen) expect(await memory()).toMatch('Rome');
  await go?.();
  const after = (await phone.left()).map(({ name }) => name);
  const isGoing = (one: string) => [...gone, 'ai_consent_accepted_1'].includes(one);
  expect(before.filter(({ name }) => !after.includes(name))).toEqual(
    before.filter(({ name, owner }) => isGoing(name) || isGoing(owner)),
  );
  expect(await memory()).not.toMatch(/Rome|Oslo/);
});

test('what the phone shows outside the app goes with the account', async () => {
  const { noticeBoard } = phone.load<typeof import('@/platform/notices/noticeBoard')>(
    '@/platform/notices/noticeBoard',
  );
  await phone.session.start();
  await phone.clock.advance(5000);
  noticeBoard.notices.showInFront(() => true);
  const words = { title: 'Leave for the Colosseum', body: 'Rome' };
  await noticeBoard.notices.schedule({ id: 'rome', ...words, data: {}, channel: 'alarms' });
  noticeBoard.ring('rome');
  expect(noticeBoard.shown()).toHaveLength(1);
  await enterBen();
  expect(noticeBoard.shown()).toEqual([]);
});

test('a sign-out knows beforehand what it would lose', async () => {
  await phone.session.start();
  // In each queue something for each of two trips. That photos were seen to be gone is no loss.
  const unsent = await phone.session.unsent();
  expect(unsent.sort()).toEqual([
    ...['change', 'change', 'change', 'change', 'change', 'change', 'expense', 'expense'],
    ...['photo', 'photo', 'pin', 'pin'],
  ]);
  await phone.session.signOut();
  const { kv } = phone;
  const queues = (await phone.left()).filter(
    ({ name, owner }) => owner === 'marked' && /_queue$/.test(name),
  );
  for (const text of await kv.getMany(queues.map(({ name }) => name)))
    expect(text).toMatch(/^[^{]*{[^{]*Ben/);
});

test('a guest who signs in keeps everything', async () => {
  const { kv, secrets, session } = phone;
  await kv.set('offline_data_owner', JSON.stringify({ id: guest.id, anonymous: true }));
  await secrets.set('user_data', JSON.stringify(guest));
  const before = await phone.left();
  await session.start();
  await session.signIn('token of Ann', ann);
  expect(await phone.left()).toEqual(before);
  expect(await memory()).toMatch('Rome');
});

test('a deleted trip takes along what belongs to it, and nothing else', async () => {
  const { kv, load, session, setNetwork } = phone;
  const texts = async () => {
    const keys = (await kv.keys()).sort();
    const found = await kv.getMany(keys);
    return keys.map((key, i) => `${key} ${found[i]}`);
  };
  const about = async ({ id, name }: typeof rome) =>
    (await texts()).filter((text) => text.includes(name) || text.includes(String(id)));
  await session.start();
  const before = await about(oslo);
  // The backend has only the days of the other trip.
  answer({
    [`GET /user_day_itineraries/${10 * rome.id}/map_pins.json`]: [404, { error: 'Not found' }],
    [`GET /user_day_itineraries/${10 * oslo.id}/map_pins.json`]: [
      200,
      { pins: [{ id: 1, note: 'Oslo' }] },
    ],
  });
  setNetwork({ connected: true, reachable: true, wifi: true });
  const { removeDeletedTripData } = load<typeof import('@/saving/removeDeletedTripData')>(
    '@/saving/removeDeletedTripData',
  );
  await removeDeletedTripData({ id: rome.id, type: 'user_trip', userId: ann.id });
  expect(await about(rome)).toEqual([]);
  expect((await about(oslo)).map((text) => text.split(' ')[0])).toEqual(
    before.map((text) => text.split(' ')[0]),
  );
});

test.each([0, 5, 40])(
  'what Ann goes on with while Ben signs in never comes back, on a phone that takes %i turns',
  async (slowness) => {
    const { kv, load, session } = phone;
    const { addCovers } = load<typeof import('@/trips/copies/tripCovers')>(
      '@/trips/copies/tripCovers',
    );
    const { imageCache } = load<typeof import('@/trips/copies/imageCache')>(
      '@/trips/copies/imageCache',
    );
    const { keptAlerts } = load<typeof import('@/itinerary/alerts/keptAlerts')>(
      '@/itinerary/alerts/keptAlerts',
    );
    const { voicePlans } =
      load<typeof import('@/talk/plans/voicePlans')>('@/talk/plans/voicePlans');
    const { refreshReadiness } = load<typeof import('@/saving/ready/tripReadiness')>(
      '@/saving/ready/tripReadiness',
    );
    await session.start();
    for (const slow of ['get', 'set'] as const) {
      const call = kv[slow] as (...given: string[]) => Promise<never>;
      jest.spyOn(kv, slow).mockImplementation(async (...given) => {
        await turns(slowness);
        return call(...given);
      });
    }
    const list = [200, { trips: [{ id: rome.id, name: 'Rome' }] }] as const;
    answer({ 'GET /users/1/user_trip_preferences': list, 'GET /Rome': [200, 'Rome'] }, slowness);

    let last = 0;
    const deeds: (() => unknown)[] = [
      () => addCovers({ [++last]: 'Rome' }),
      () => imageCache.cacheImage(`https://pictures.example/Rome?${++last}`),
      () => keptAlerts.keep(++last, 'Rome'),
      () => voicePlans.begin(String(++last), { query: 'Rome', isLong: false }),
      () => refreshReadiness({ userId: 1, force: true }),
    ];
    const done: Promise<unknown>[] = [session.signIn('token of Ben', ben)];
    for (let i = 0; session.store.state.user?.id === ann.id; i++) {
      done.push(Promise.resolve(deeds[i % deeds.length]()).catch(() => undefined));
      await turns(1);
    }
    await Promise.all(done);
    await turns(4 * slowness + 50);
    const left = (await phone.left()).filter(({ owner }) => everything.includes(owner));
    const texts = await kv.getMany(left.map(({ name }) => name));
    expect(left.filter((_, i) => texts[i]?.includes('Rome'))).toEqual([]);
    expect(await memory()).not.toMatch('Rome');
  },
);
