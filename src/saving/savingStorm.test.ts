/*
 * Saves, pauses, cancels and removes trips in random order, amid a lost network, a full disk,
 * server errors, kills and changes of user, and compares the copies on the phone with what the
 * test expects. That expectation is the state of each KnownSave: the deeds update it, and
 * expectTruth holds it against the trip cache. Once things have calmed down, all trips are
 * checked, unfinished ones are resumed, and after the last removals the total size must be 0. The
 * story is part of the comparisons, so a mismatch prints it.
 */
import { testStorms } from '@/core/outbox/storm.testkit';
import { files } from '@/platform/files/files';

import { openPhone } from '../../server/testing/phone';

const GIB = 2 ** 30;

/**
 * What the test expects of one trip. A whole copy must hold as many itineraries as days says.
 */
interface KnownSave {
  id: number;
  userId: number;
  days: number;
  /** A download that was killed or that failed leaves open whether the trip is on the storm.phone. */
  state: 'saved' | 'gone' | 'open';
}

const load = jest.requireActual;

/**
 * The saving code is required in here and not imported at the top, so that it is loaded only when
 * the storm asks for it.
 */
function loadApp() {
  load<typeof import('@/trips/start')>('@/trips/start').startTrips();
  load<typeof import('./start')>('./start').startSaving();
  return {
    ...load<typeof import('./center/downloadCenter')>('./center/downloadCenter'),
    ...load<typeof import('./run/offlineRuns')>('./run/offlineRuns'),
    ...load<typeof import('./download/tripDownloads')>('./download/tripDownloads'),
    ...load<typeof import('./download/downloadManager')>('./download/downloadManager'),
    ...load<typeof import('./ready/tripReadiness')>('./ready/tripReadiness'),
    ...load<typeof import('@/trips/copies/tripCache')>('@/trips/copies/tripCache'),
  };
}

testStorms(
  'whatever happens on the way, what was saved stays whole and what was removed is gone',
  { load: loadApp, calls: '^/user', first: 17, storms: 3, steps: 30 },
  async (storm) => {
    jest.spyOn(console, 'log').mockImplementation();
    const { roll, pick, story } = storm;

    let isFull = false;
    const transfers = new Set<ReturnType<typeof files.download>>();
    const disk = {
      ...files,
      // A full disk still reports a twentieth of a GiB, about 51 MiB, so small needs may pass a
      // check of the room and then fail in write.
      freeSpace: async () => (isFull ? GIB / 20 : 20 * GIB),
      async write(...given: Parameters<typeof files.write>) {
        if (isFull) throw new Error('ENOSPC: no space left on device');
        await files.write(...given);
      },
      download(...given: Parameters<typeof files.download>) {
        const transfer = files.download(...given);
        // Remembered so that wake can pause what was begun before it.
        transfers.add(transfer);
        return transfer;
      },
    };

    const trips: KnownSave[] = [];
    for (const { token, user } of storm.people) {
      const path = `/users/${user.id}/user_trip_preferences`;
      const { trips: own } = await openPhone(storm.origin, token).get(path);
      for (const { id, no_of_days: days } of own.slice(0, 2))
        trips.push({ id, userId: user.id, days, state: 'gone' });
    }
    const addressOf = ({ id, userId }: KnownSave) => ({ id, userId, type: 'user_trip' as const });
    const own = () => trips.filter(({ userId }) => userId === storm.who.user.id);

    await storm.begin({
      files: disk,
      async wake() {
        // Transfers from before are paused ahead of the session, or they could go on writing
        // beneath the app that wakes. One that can't be paused is passed over.
        for (const { pause } of transfers) void pause().catch(() => undefined);
        transfers.clear();
        await storm.phone.until(storm.app.session.start());
        await storm.phone.until(storm.app.initDownloadCenter());
      },
    });

    async function expectTruth(trip: KnownSave): Promise<void> {
      const copy = await storm.app.tripCache.getTrip(addressOf(trip));
      const told = { trip: trip.id, saved: copy !== null, days: copy?.dayItineraries.size ?? 0 };
      // An open trip may be there or not, so the cache's own answer is taken. If it is there it
      // must still be whole: a copy with 3 of 5 days fails.
      const isSaved = trip.state === 'open' ? copy !== null : trip.state === 'saved';
      const truth = { trip: trip.id, saved: isSaved, days: isSaved ? trip.days : 0 };
      expect({ ...told, story }).toEqual({ ...truth, story });
    }

    /** Follows a download to its end, unless the app is killed under it. */
    async function follow(trip: KnownSave, work: Promise<unknown>): Promise<void> {
      // Kept from before the wait, because the end of the download means different things: a trip
      // that was gone may become open, while one that was saved must stay whole through a kill or
      // a failure.
      const before = trip.state;
      if (!(await storm.survives(work, 300))) {
        if (before === 'gone') trip.state = 'open';
        return;
      }
      // Done makes the trip saved. For a trip that was gone, failed leaves it open, and other
      // ends, such as a pause or a cancellation, must leave no copy behind.
      const last = storm.app.getOfflineRun(addressOf(trip))?.state.trip;
      story.push(`trip ${trip.id}: ${last}`);
      if (last === 'done') trip.state = 'saved';
      // An update that ends early takes nothing away.
      else if (before === 'gone') trip.state = last === 'failed' ? 'open' : 'gone';
      await expectTruth(trip);
    }

    const save = (trip: KnownSave) =>
      storm.app.downloadForOffline({
        trip: { ...addressOf(trip), dayCount: trip.days },
        includeAssistant: roll() < 0.3,
      });
    const deeds = {
      save: (trip: KnownSave) => follow(trip, save(trip)),
      async pause(trip: KnownSave) {
        const run = save(trip);
        // Cubing the roll favours short rests, so the pause often falls into the beginning of a
        // run: 0.5 gives 25 and 0.9 gives 145.
        await storm.phone.rest(Math.floor(roll() ** 3 * 200));
        void storm.app.pauseOfflineDownload(addressOf(trip));
        await follow(trip, run);
      },
      resume: (trip: KnownSave) => follow(trip, storm.app.resumeOfflineDownload(addressOf(trip))),
      async cancel(trip: KnownSave) {
        const run = save(trip);
        await storm.phone.rest(Math.floor(roll() ** 3 * 200));
        const row = storm.app
          .getDownloadCenterSnapshot()
          .items.find(({ tripId }) => tripId === trip.id);
        // The row may not be there yet, or may have ended already. Then nothing is cancelled and
        // the save is followed as usual.
        if (row?.status === 'running') await storm.phone.until(storm.app.cancelItem(row));
        await follow(trip, run);
      },
      async remove(trip: KnownSave) {
        // Half of the time a save is still under way when the removal comes. The removal has to
        // win, so the trip is expected to be gone in both cases.
        if (roll() < 0.5) void save(trip);
        await storm.phone.rest(Math.floor(roll() * 100));
        storm.app.forgetOfflineRun(addressOf(trip));
        await storm.phone.until(storm.app.removeSavedTrip(addressOf(trip)));
        trip.state = 'gone';
        await expectTruth(trip);
      },
    };
    const calmDown = () => {
      storm.phone.connect(true);
      isFull = false;
    };
    const { offline, kill } = storm.trouble;
    const events: Record<string, (trip: KnownSave) => unknown> = {
      ...deeds,
      offline,
      kill,
      full: () => (isFull = true),
      fail: () => storm.misbehave({ status: pick([500, 503, 408]), times: 2 }),
      async changeUser() {
        // Whoever leaves may have a download under way.
        if (roll() < 0.5) void save(pick(own()));
        await storm.phone.rest(Math.floor(roll() * 100));
        // This has to come before the change, because own() goes by the present user and would
        // name the other one's trips afterwards.
        own().forEach((trip) => (trip.state = 'gone'));
        await storm.changeUser();
      },
    };
    const inChangingWeather = Object.entries(events).map(([name, event]) => [
      name,
      () => {
        // Half of the events start with the network back and room on the disk, so that lasting
        // trouble doesn't keep every save from succeeding.
        if (roll() < 0.5) calmDown();
        return event(pick(own()));
      },
    ]);
    await storm.rage(Object.fromEntries(inChangingWeather), Object.keys(deeds), 0.2);
    calmDown();
    await storm.phone.calm(60_000);
    for (const trip of trips) await expectTruth(trip);

    // The list tells of what is unfinished, and one press on each ends it well.
    const unfinished = storm.app
      .getDownloadCenterSnapshot()
      .items.filter(({ kind, status }) => kind === 'trip' && status !== 'missing');
    for (const item of unfinished) {
      await storm.phone.until(Promise.resolve(storm.app.resumeItem(item)));
      const trip = trips.find(({ id }) => id === item.tripId)!;
      // Whatever was expected before, a resumed trip has to end with a whole copy.
      trip.state = 'saved';
      await expectTruth(trip);
    }
    // Only the present user's trips are removed here, so a total of 0 also demands that nothing of
    // the others was left behind.
    for (const trip of own()) await storm.phone.until(storm.app.removeSavedTrip(addressOf(trip)));
    expect([await storm.app.downloadManager.getTotalSize(), story]).toEqual([0, story]);
  },
);
