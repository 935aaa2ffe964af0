/*
 * Puts SOS calls and check-ins through random trouble, then compares what the backend stored with
 * what the app had promised. Each call takes the next place number, and its latitude is that
 * number divided by 100, so a stored sign can be traced to its call. The events fill `due` and
 * `undone` during the storm. The table is read only after `storm.settle`, when the delayed tries
 * have had their time.
 */
import { join } from 'node:path';
import Database from 'libsql';

import { testStorms } from '@/core/outbox/storm.testkit';
import { clock } from '@/platform/clock/clock';

import { openPhone } from '../../../server/testing/phone';

const load = jest.requireActual;

testStorms(
  'whatever happens, each call for help arrives once and from whoever has made it',
  {
    load() {
      load<typeof import('../start')>('../start').startSafety();
      return {
        ...load<typeof import('./sos')>('./sos'),
        ...load<typeof import('./sosOutbox')>('./sosOutbox'),
        ...load<typeof import('./checkIns')>('./checkIns'),
      };
    },
    calls: '^/users/.*(sos|check_in)',
  },
  async (storm) => {
    const { roll, pick, story, data, trouble, misbehave } = storm;
    const trips = new Map<number, number>();
    for (const { token, user } of storm.people) {
      const path = `/users/${user.id}/user_trip_preferences`;
      trips.set(user.id, (await openPhone(storm.origin, token).get(path)).trips[0].id);
    }
    await storm.begin();

    /** By its place, which no two have: what has to arrive, and of whom. */
    const due = new Map<number, { kind: string; tripId: number }>();
    // Places whose SOS was taken back, so nothing of them may arrive. A place neither here nor in
    // `due` was not promised: it may have arrived once or not at all.
    const undone = new Set<number>();
    let places = 0;
    const traveller = () => {
      const userId = storm.who.user.id;
      return { userId, tripId: trips.get(userId)!, dayIndex: 1 };
    };
    /** An app that dies before it has stored anything has promised nothing. */
    const promise = async (kind: string, latitude: number, work: Promise<unknown>) => {
      // Read before the wait, so the expectation names whoever made the call, even if somebody
      // else is signed in when the work ends.
      const { tripId } = traveller();
      if (await storm.survives(work, 40)) due.set(latitude, { kind, tripId });
    };
    const events = {
      ...trouble,
      async sos() {
        const { tripId } = traveller();
        // The counter is shared with `checkIn`, so no two calls get the same latitude. The seventh
        // call gets 0.07, and the check at the end repeats the same division to find it.
        const latitude = ++places / 100;
        const point = { latitude, longitude: 1, accuracy: null };
        await promise('sos', latitude, storm.app.raiseSos(traveller(), point));
        // The second roll happens only when the first is 0.3 or more, so about 0.7 × 0.3 = 21% of
        // the calls get as far as trying an undo.
        if (roll() < 0.3) await storm.phone.until(storm.app.sendSosNow());
        else if (
          roll() < 0.3 &&
          due.has(latitude) &&
          (await storm.phone.until(storm.app.undoSos(tripId)))
        ) {
          due.delete(latitude);
          undone.add(latitude);
        }
      },
      async checkIn() {
        const latitude = ++places / 100;
        const point = { latitude, longitude: 1, accuracy: 5 };
        await promise('check_in', latitude, storm.app.checkIn(traveller(), point));
      },
      // A roll of 0.6 gives 1 + floor(2.4) = 3 refusals.
      refuse: () => misbehave({ refuse: true, times: 1 + Math.floor(roll() * 4) }),
      fail: () => misbehave({ status: pick([500, 502, 503, 429, 408, 401]), times: 3 }),
      /** Not the backend's word: some network's on the way. */
      block: () =>
        misbehave({ status: pick([403, 404]), headers: { 'Content-Type': 'text/html' } }),
      wait: () => clock.advance(roll() * 60_000),
      async expire() {
        await openPhone(storm.origin, storm.who.token).call('DELETE', '/api/mobile/auth/sign_out');
        story.push('signs in again');
        await clock.advance(1000);
        if (roll() < 0.5) await storm.enter(storm.who);
      },
    };
    await storm.rage(events, ['sos'], 0.35);
    // What the backend has forgotten of the session shows only at the next call.
    await storm.enter(storm.who);
    // Nobody waits longer than half a minute for the next try.
    await storm.settle(40_000);

    const database = new Database(join(data, 'velmora.db'), { readonly: true });
    const signs = database.prepare('SELECT trip_id, doc FROM watch_signs').all([]) as {
      trip_id: number;
      doc: string;
    }[];
    database.close();
    for (let place = 1; place <= places; place++) {
      const latitude = place / 100;
      const arrived = signs.flatMap(({ trip_id, doc }) => {
        const sign = JSON.parse(doc) as { kind: string; latitude: number };
        return sign.latitude === latitude ? [`${sign.kind} of trip ${trip_id}`] : [];
      });
      const promised = due.get(latitude);
      // The story stands on both sides, so it shows up in the output when the rest differs. For a
      // place without a promise the expected value is cut from what arrived: none or one sign
      // passes, two fail.
      expect([story, place, arrived]).toEqual([
        story,
        place,
        promised
          ? [`${promised.kind} of trip ${promised.tripId}`]
          : undone.has(latitude)
            ? []
            : arrived.slice(0, 1),
      ]);
    }
    // Nothing may be left waiting on the phone either.
    expect([story, await storm.app.sosOutbox.read()]).toEqual([story, []]);
  },
);
