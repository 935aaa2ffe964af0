import { dice, mortalPhone } from '@/core/outbox/mortalPhone.testkit';
import { clock } from '@/platform/clock/clock';
import { files } from '@/platform/files/files';
import { kv } from '@/platform/storage/kv';
import { secrets } from '@/platform/storage/secrets';
import type { User } from '@/records/user';

import { openPhone, startTestServer } from '../../server/testing/phone';

/** `FROM=149 STORMS=1` plays one of them again. */
const FIRST = Number(process.env.FROM ?? 4);
const STORMS = Number(process.env.STORMS ?? 3);
const STEPS = 30;
const GIB = 2 ** 30;

interface Person {
  token: string;
  user: User;
}

interface KnownSave {
  id: number;
  userId: number;
  days: number;
  /** A download that was killed or that failed leaves open whether the trip is on the phone. */
  state: 'saved' | 'gone' | 'open';
}

function loadApp() {
  const { session } =
    jest.requireActual<typeof import('@/core/session/session')>('@/core/session/session');
  jest.requireActual<typeof import('@/trips/start')>('@/trips/start').startTrips();
  jest.requireActual<typeof import('./start')>('./start').startSaving();
  return {
    session,
    ...jest.requireActual<typeof import('./center/downloadCenter')>('./center/downloadCenter'),
    ...jest.requireActual<typeof import('./run/offlineRuns')>('./run/offlineRuns'),
    ...jest.requireActual<typeof import('./download/tripDownloads')>('./download/tripDownloads'),
    ...jest.requireActual<typeof import('./download/downloadManager')>(
      './download/downloadManager',
    ),
    ...jest.requireActual<typeof import('./ready/tripReadiness')>('./ready/tripReadiness'),
    ...jest.requireActual<typeof import('@/trips/copies/tripCache')>('@/trips/copies/tripCache'),
  };
}

let end = async () => {};
afterEach(() => end());

test.each(Array.from({ length: STORMS }, (_, i) => FIRST + i))(
  'whatever happens on the way, what was saved stays whole and what was removed is gone: storm %i',
  async (seed) => {
    jest.spyOn(console, 'warn').mockImplementation();
    jest.spyOn(console, 'log').mockImplementation();
    const roll = dice(seed);
    const pick = <T>(list: readonly T[]): T => list[Math.floor(roll() * list.length)];
    const story: string[] = [`seed ${seed}`];
    const server = await startTestServer();
    const backend = openPhone(server.origin);
    const sample = async (name: string) => (await backend.post('/dev/sample', { name })) as Person;
    const names = ['maya', 'layla'];
    const people = await Promise.all(names.map(sample));

    let isFull = false;
    const transfers = new Set<ReturnType<typeof files.download>>();
    const disk = {
      ...files,
      freeSpace: async () => (isFull ? GIB / 20 : 20 * GIB),
      async write(...given: Parameters<typeof files.write>) {
        if (isFull) throw new Error('ENOSPC: no space left on device');
        await files.write(...given);
      },
      download(...given: Parameters<typeof files.download>) {
        const transfer = files.download(...given);
        transfers.add(transfer);
        return transfer;
      },
    };
    const phone = mortalPhone(server.origin, { kv, secrets, files: disk }, loadApp);
    end = async () => {
      await phone.end();
      await kv.removeMany(await kv.keys());
      await server.close();
    };

    const trips: KnownSave[] = [];
    for (const { token, user } of people) {
      const path = `/users/${user.id}/user_trip_preferences`;
      const { trips: own } = await openPhone(server.origin, token).get(path);
      for (const { id, no_of_days: days } of own.slice(0, 2))
        trips.push({ id, userId: user.id, days, state: 'gone' });
    }

    let app = phone.start();
    let who = people[0];
    await phone.until(app.session.start());
    await phone.until(app.session.signIn(who.token, who.user));
    await phone.until(app.initDownloadCenter());
    const addressOf = ({ id, userId }: KnownSave) => ({ id, userId, type: 'user_trip' as const });
    const own = () => trips.filter(({ userId }) => userId === who.user.id);

    async function kill(): Promise<void> {
      story.push('killed');
      app = phone.start();
      for (const { pause } of transfers) void pause().catch(() => undefined);
      transfers.clear();
      await phone.until(app.session.start());
      await phone.until(app.initDownloadCenter());
    }

    async function expectTruth(trip: KnownSave): Promise<void> {
      const copy = await app.tripCache.getTrip(addressOf(trip));
      const told = { trip: trip.id, saved: copy !== null, days: copy?.dayItineraries.size ?? 0 };
      const isSaved = trip.state === 'open' ? copy !== null : trip.state === 'saved';
      const truth = { trip: trip.id, saved: isSaved, days: isSaved ? trip.days : 0 };
      expect({ ...told, story }).toEqual({ ...truth, story });
    }

    /** Follows a download to its end, unless the app is killed under it. */
    async function follow(trip: KnownSave, work: Promise<unknown>): Promise<void> {
      const before = trip.state;
      const killAfter = roll() < 0.2 ? Math.floor(roll() * 300) : Infinity;
      if (
        (await phone.until(
          work.then(() => true),
          killAfter,
        )) === null
      ) {
        if (before === 'gone') trip.state = 'open';
        return kill();
      }
      const last = app.getOfflineRun(addressOf(trip))?.state.trip;
      story.push(`trip ${trip.id}: ${last}`);
      if (last === 'done') trip.state = 'saved';
      // An update that ends early takes nothing away.
      else if (before === 'gone') trip.state = last === 'failed' ? 'open' : 'gone';
      await expectTruth(trip);
    }

    const save = (trip: KnownSave) =>
      app.downloadForOffline({
        trip: { ...addressOf(trip), dayCount: trip.days },
        includeAssistant: roll() < 0.3,
      });
    const deeds: Record<string, (trip: KnownSave) => Promise<unknown>> = {
      save: (trip) => follow(trip, save(trip)),
      async pause(trip) {
        const run = save(trip);
        await phone.rest(Math.floor(roll() ** 3 * 200));
        void app.pauseOfflineDownload(addressOf(trip));
        await follow(trip, run);
      },
      resume: (trip) => follow(trip, app.resumeOfflineDownload(addressOf(trip))),
      async cancel(trip) {
        const run = save(trip);
        await phone.rest(Math.floor(roll() ** 3 * 200));
        const row = app.getDownloadCenterSnapshot().items.find(({ tripId }) => tripId === trip.id);
        if (row?.status === 'running') await phone.until(app.cancelItem(row));
        await follow(trip, run);
      },
      async remove(trip) {
        if (roll() < 0.5) void save(trip);
        await phone.rest(Math.floor(roll() * 100));
        app.forgetOfflineRun(addressOf(trip));
        await phone.until(app.removeSavedTrip(addressOf(trip)));
        trip.state = 'gone';
        await expectTruth(trip);
      },
    };
    async function changeUser(): Promise<void> {
      // Whoever leaves may have a download under way.
      if (roll() < 0.5) void save(pick(own()));
      await phone.rest(Math.floor(roll() * 100));
      await phone.until(app.session.signOut());
      own().forEach((trip) => (trip.state = 'gone'));
      const next = people.findIndex((one) => one !== who);
      who = people[next];
      who.token = (await sample(names[next])).token;
      await phone.until(app.session.signIn(who.token, who.user));
    }
    const events: Record<string, () => unknown> = {
      offline: () => phone.connect(false),
      full: () => (isFull = true),
      kill,
      changeUser,
      fail: () =>
        backend.post('/dev/misbehave', {
          match: '^/user',
          times: 2,
          status: pick([500, 503, 408]),
        }),
    };

    const calmDown = () => {
      phone.connect(true);
      isFull = false;
    };
    for (let step = 0; step < STEPS; step++) {
      if (roll() < 0.5) calmDown();
      const isEvent = roll() < 0.4;
      const name = pick(Object.keys(isEvent ? events : deeds));
      story.push(name);
      if (isEvent) await events[name]();
      else await deeds[name](pick(own()));
    }

    await backend.call('DELETE', '/dev/misbehave');
    calmDown();
    story.push('calm');
    await phone.calm(60_000);
    for (const trip of trips) await expectTruth(trip);

    // The list tells of what is unfinished, and one press on each ends it well.
    const unfinished = app
      .getDownloadCenterSnapshot()
      .items.filter(({ kind, status }) => kind === 'trip' && status !== 'missing');
    for (const item of unfinished) {
      await phone.until(Promise.resolve(app.resumeItem(item)));
      const trip = trips.find(({ id }) => id === item.tripId)!;
      trip.state = 'saved';
      await expectTruth(trip);
    }
    for (const trip of own()) await phone.until(app.removeSavedTrip(addressOf(trip)));
    expect([await app.downloadManager.getTotalSize(), story]).toEqual([0, story]);
    await clock.advance(0);
  },
  120_000,
);
