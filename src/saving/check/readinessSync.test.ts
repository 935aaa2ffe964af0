/*
 * Runs `createReadinessSync` against ports that are plain objects, and at the end tests
 * `reminderCopy` and `somethingMissing` directly. `scripted` holds the phone's state in `now`,
 * which a test changes; an ear's `tell` then plays the event, and `settle` gives the look time to
 * finish. What the sync did is read from the lists `looks`, `armed`, `posted`, `reported` and
 * `saved`. A sync is started before each test, so some lists already hold its first look, and a
 * test that counts from zero empties them first.
 */
import type { AssistantModelState } from '@/assistant/modelState';
import { clock } from '@/platform/clock/clock';
import type { NetworkState } from '@/platform/network/network.types';

import type { TripDownloadResult } from '../download/tripDownload.types';
import type { TripDownloadEntry } from '../download/tripDownloads';
import type { ReadinessTrip } from '../ready/tripReadiness';
import { createReadinessSync, TICK_INTERVAL_MS } from './createReadinessSync';
import { CLAIM_GRACE_MS } from './followEndedDownloads';
import { type ReadinessGaps, somethingMissing } from './readinessGaps';
import { reminderCopy } from './reminderCopy';
import type { SyncPorts } from './syncPorts';

const trip: ReadinessTrip = {
  id: 12,
  name: 'Lisbon',
  fromDate: '2027-03-10',
  daysUntil: 3,
  active: false,
  offline: 'missing',
};
const settle = () => clock.advance(0);

/** One of the places where something is heard of. */
function ear<T extends unknown[]>() {
  const listeners = new Set<(...news: T) => void>();
  return {
    // The sync gathers what this answers and calls it to stop, so it has to take the listener off
    // again.
    on(listener: (...news: T) => void) {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
    tell: (...news: T) => listeners.forEach((listener) => listener(...news)),
  };
}

/** A phone on which the next trip can be changed, and what the check has done on it. */
function scripted() {
  // The ports read these fields at each call, so a change counts from the next read on, but sets
  // off no look by itself.
  const now = {
    userId: 1 as number | null,
    trips: [trip],
    downloads: [] as TripDownloadEntry[],
    assistant: { dessaState: 'missing', nuviState: 'missing' } as AssistantModelState,
    isInFront: true,
    /** Holds up the answer of the backend. */
    slow: Promise.resolve(),
  };
  const ears = {
    user: ear(),
    active: ear<[boolean]>(),
    network: ear<[NetworkState, NetworkState]>(),
    reminders: ear(),
    trips: ear(),
    changes: ear<[number]>(),
    newTrips: ear(),
    language: ear(),
    downloads: ear(),
    assistant: ear<[AssistantModelState]>(),
  };
  const looks: string[] = [];
  const armed: (number | null)[] = [];
  const posted: number[] = [];
  const reported: string[] = [];
  const saved: number[] = [];
  const ports = {
    clock,
    appState: { isActive: () => now.isInFront, onChange: ears.active.on },
    network: { onChange: ears.network.on },
    session: { userId: () => now.userId, onChange: ears.user.on },
    startCenter: async () => undefined,
    readiness: {
      // Logged before the wait, so a look that `slow` holds up is already in the list. `1 anew` is
      // a forced look for user 1, a bare `1` is one without force.
      async refresh({ userId, force }: { userId: number | null; force: boolean }) {
        looks.push(`${userId}${force ? ' anew' : ''}`);
        await now.slow;
        if (userId === null) now.trips = [];
      },
      trips: () => now.trips,
      onChange: ears.trips.on,
    },
    onTripChanged: ears.changes.on,
    onNewTrip: ears.newTrips.on,
    onLocaleChange: ears.language.on,
    // Just `missing` counts as a gap here: a trip that is `stale` or `saved` arms `null`.
    gaps: async (of?: ReadinessTrip): Promise<ReadinessGaps> => ({
      trip: of,
      tripMissing: of?.offline === 'missing',
      tripStale: false,
      assistantModel: null,
      languagesMissing: [],
    }),
    postNotice: async ({ id }: { id: number }) => void posted.push(id),
    reminders: {
      // A `null` in the list is a call that had nothing to remind of, not the lack of a call.
      arm: async (target: { id: number } | null) => void armed.push(target?.id ?? null),
      onSwitch: ears.reminders.on,
    },
    downloads: {
      all: () => now.downloads,
      // An entry can be taken once. The next call for it gets `null`, which is how the sync learns
      // that a screen has told of it already.
      take: ({ id }: { id: number }) => {
        const entry = now.downloads.find(({ tripId }) => tripId === id) ?? null;
        now.downloads = now.downloads.filter((one) => one !== entry);
        return entry;
      },
      onChange: ears.downloads.on,
      save: async (request: { trip: { id: number } }) => void saved.push(request.trip.id),
    },
    assistant: {
      state: () => now.assistant,
      onChange: ears.assistant.on,
      startQueued: async () => ({ outcome: 'nothing_queued' }),
      startFor: async () => 'disabled',
    },
    lookForSpeechPacks: async () => [],
    report: ({ name, kind }: { name: string; kind: string }) => reported.push(`${name}: ${kind}`),
  } as unknown as SyncPorts;
  const sync = createReadinessSync(ports);
  return { now, ears, looks, armed, posted, reported, saved, sync };
}

type Phone = ReturnType<typeof scripted>;
let phone: Phone;
let stop: () => void;
beforeEach(async () => {
  phone = scripted();
  stop = phone.sync.start();
  await settle();
});
afterEach(() => stop());

/**
 * The state now comes first and the one before it second: `wifi(true, false)` is a phone that has
 * just got Wi-Fi.
 */
const wifi = (...on: boolean[]) =>
  on.map((wifi) => ({ online: true, wifi }) as NetworkState) as [NetworkState, NetworkState];

test('each thing that may change the next trip or its download leads to one look', async () => {
  const { now, ears, looks } = phone;
  expect(looks.splice(0)).toEqual(['1 anew']);
  const model = (nuviState: AssistantModelState['nuviState']) => {
    now.assistant = { ...now.assistant, nuviState };
    ears.assistant.tell(now.assistant);
  };
  // The rows run in this order on one phone and build on each other: Wi-Fi comes back after mobile
  // data, a model arrives after it began, and the new token belongs to user 2.
  const happenings: [what: string, happens: () => unknown, looks: string[]][] = [
    ['the app goes to the back', () => ears.active.tell(false), []],
    ['the app comes to the front', () => ears.active.tell(true), ['1']],
    ['a quarter of an hour', () => clock.advance(TICK_INTERVAL_MS), ['1']],
    ['another Wi-Fi', () => ears.network.tell(...wifi(true, true)), []],
    ['mobile data', () => ears.network.tell(...wifi(false, true)), []],
    ['Wi-Fi again', () => ears.network.tell(...wifi(true, false)), ['1']],
    ['the reminders are switched', () => ears.reminders.tell(), ['1']],
    ['a trip is changed', () => ears.changes.tell(12), ['1 anew']],
    ['a trip is new', () => ears.newTrips.tell(), ['1 anew']],
    ['trips have other names', () => ears.language.tell(), ['1 anew']],
    ['nothing new about the trips', () => ears.trips.tell(), []],
    [
      'the copy is removed',
      () => ((now.trips = [{ ...trip, offline: 'stale' }]), ears.trips.tell()),
      ['1'],
    ],
    ['a model begins', () => model('downloading'), []],
    ['a model arrives', () => model('ready'), ['1']],
    ['another user', () => ((now.userId = 2), ears.user.tell()), ['2 anew']],
    ['a new token', () => ears.user.tell(), []],
  ];
  for (const [what, happens, expected] of happenings) {
    await happens();
    await settle();
    expect([what, ...looks.splice(0)]).toEqual([what, ...expected]);
  }
});

test('who signs out under a look leaves no reminder and no notice behind', async () => {
  const { now, ears, looks, armed, posted } = phone;
  expect([armed.splice(0), posted.splice(0)]).toEqual([[12], [12]]);
  let answer = () => {};
  // The look for user 1 now stays in `refresh` until `answer` is called, so the sign-out happens
  // under it.
  now.slow = new Promise((done) => (answer = done));
  ears.active.tell(true);
  await settle();
  now.userId = null;
  ears.user.tell();
  // Wants a look without force after the sign-out wanted one with it. The two become a single
  // forced look.
  ears.reminders.tell();
  answer();
  await settle();
  expect(looks.slice(-2)).toEqual(['1', 'null anew']);
  // The first look stops after `refresh`, since the user has changed. The second finds no trips,
  // so it posts nothing and arms `null`.
  expect([armed, posted]).toEqual([[null], []]);
});

test('who is on a trip is reminded of the one after it, and finds its check', async () => {
  const { now, ears, armed, posted } = phone;
  armed.length = posted.length = 0;
  now.trips = [
    { ...trip, active: true },
    { ...trip, id: 13 },
  ];
  ears.trips.tell();
  await settle();
  // Trip 13 is saved now and 4 days off, so the second look posts only 12 and has nothing to arm.
  now.trips = [now.trips[0], { ...trip, id: 13, offline: 'saved', daysUntil: 4 }];
  ears.trips.tell();
  await settle();
  expect([armed, posted]).toEqual([
    [13, null],
    [12, 13, 12],
  ]);
});

test('an end that nobody watched is told once, and where it matters', async () => {
  const { now, ears, reported, looks } = phone;
  looks.length = 0;
  const ended = (tripId: number, result: Partial<TripDownloadResult>) =>
    ({
      key: `user_trip:${tripId}`,
      tripId,
      finishedAt: 5,
      tripName: `Trip ${tripId}`,
      result,
    }) as TripDownloadEntry;
  now.downloads = [
    ended(1, { success: false, errorKind: 'storage' }),
    ended(2, { success: false, cancelled: true }),
    ended(3, { success: true }),
    ended(4, { success: false, errorKind: 'auth' }),
  ];
  ears.downloads.tell();
  // The same ends again: each is remembered by its key and `finishedAt`, so no second wait begins.
  ears.downloads.tell();
  // The page of the last one is open, and says it by itself.
  now.downloads.pop();
  await clock.advance(CLAIM_GRACE_MS);
  // 2 was cancelled and 3 succeeded, so neither is a failure, and 4 was no longer there to be
  // taken.
  expect(reported).toEqual(['Trip 1: storage']);
  expect(looks.length).toBeGreaterThan(0);

  // Behind another app timers stand still. What a better network mends can wait for the traveller.
  now.isInFront = false;
  now.downloads = [
    ended(5, { success: false, errorKind: 'storage' }),
    ended(6, { success: false, errorKind: 'network' }),
  ];
  ears.downloads.tell();
  // No time has passed: 5 is told at once, while 6 waits for its grace time and can still be
  // taken.
  expect(reported).toEqual(['Trip 1: storage', 'Trip 5: storage']);
  expect(now.downloads.map(({ tripId }) => tripId)).toEqual([6]);

  // One may end before anybody listens.
  now.downloads = [ended(7, { success: false, errorKind: 'storage' })];
  // Stopping drops the wait for 6. The new start looks through the downloads by itself, without an
  // event.
  stop();
  stop = phone.sync.start();
  expect(reported.slice(2)).toEqual(['Trip 7: storage']);
});

test('the button of a reminder saves its trip, also before the trips are known', async () => {
  const { now, saved, sync } = phone;
  sync.download(12);
  expect(saved.splice(0)).toEqual([12]);
  now.trips = [];
  // Trip 12 isn't in the list now, so its id is kept until the next look has refreshed the trips.
  sync.download(12);
  expect(saved).toEqual([]);
  now.trips = [trip, { ...trip, id: 13, offline: 'saved' }];
  await sync.tick();
  sync.download(13);
  // 13 is saved already, and 12 was forgotten once its download was started, so this look saves
  // nothing more.
  await sync.tick();
  expect(saved).toEqual([12]);
});

test('a reminder says what is missing', () => {
  const gaps = (more: Partial<ReadinessGaps>): ReadinessGaps => ({
    trip,
    tripMissing: false,
    tripStale: false,
    assistantModel: null,
    languagesMissing: [],
    ...more,
  });
  expect(reminderCopy('3d', gaps({ tripMissing: true }))).toEqual({
    title: '“Lisbon” in 3 days',
    body: 'Not saved for offline yet. Save it so maps and plans work with no signal.',
  });
  const nameless = { ...trip, name: '' };
  const extras = { languagesMissing: ['pt', 'it'], assistantModel: 'nuvi' } as const;
  // `as const` makes the languages a readonly tuple, which `string[]` doesn't accept, so they are
  // given again.
  const missing = gaps({ trip: nameless, ...extras, languagesMissing: ['pt', 'it'] });
  expect(reminderCopy('1d', missing)).toEqual({
    title: 'This trip starts tomorrow',
    body: 'Recommended before you go: Portuguese and Italian language support and Nuvi, your offline assistant, to translate and talk without a signal.',
  });
  expect([gaps({}), missing].map(somethingMissing)).toEqual([false, true]);
});
