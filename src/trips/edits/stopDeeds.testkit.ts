import type { KeyValueStore } from '@/platform/storage/kv.types';
import type { DayItinerary, Trip, TripStop } from '@/records/trip';
import type { User } from '@/records/user';

import { openPhone } from '../../../server/testing/phone';

interface Person {
  token: string;
  user: User;
}

interface Setting {
  roll: () => number;
  story: string[];
  people: Person[];
  origin: string;
  kv: KeyValueStore;
}

interface Stop {
  name: string;
  dayId: number;
  /** Killed apps and discarded queues leave open whether it is there: it may be, once. */
  state: 'there' | 'gone' | 'open';
  /** Any of them may be the present one. */
  notes?: (string | null)[];
  isOwn?: boolean;
  /** As the backend knows it. */
  row?: number | null;
  place?: number | null;
}

type Entry = {
  userId: number;
  request: {
    place?: { name: string };
    tripDayDestinationId?: number;
    customPlaceId?: number;
  };
};

/** The app as it runs now: a restarted one has modules of its own. */
const app = () => ({
  ...jest.requireActual<typeof import('./changeStops')>('./changeStops'),
  ...jest.requireActual<typeof import('../open/readDay')>('../open/readDay'),
  ...jest.requireActual<typeof import('../open/recentTrips')>('../open/recentTrips'),
  ...jest.requireActual<typeof import('../copies/tripCache')>('../copies/tripCache'),
});

const SAMPLES = ['maya', 'layla'];

/** Stops that travellers add, move and remove on two phones, and what must have become of them. */
export async function stopDeeds({ roll, story, people, origin, kv }: Setting) {
  const pick = <T>(list: readonly T[]): T => list[Math.floor(roll() * list.length)];
  const stops: Stop[] = [];
  const trips = new Map<number, Trip>();
  const otherPhones = new Map<number, ReturnType<typeof openPhone>>();
  let last = 0;
  for (const [i, { user }] of people.entries()) {
    const { token } = await openPhone(origin).post('/dev/sample', { name: SAMPLES[i] });
    const phone = openPhone(origin, token);
    const list = await phone.get(`/users/${user.id}/user_trip_preferences`);
    const trip = await phone.get(`/users/${user.id}/user_trip_preferences/${list.trips[0].id}`);
    otherPhones.set(user.id, phone);
    trips.set(user.id, trip);
    await app().tripCache.saveTrip(trip, trip.day_itineraries);
    for (const day of trip.day_itineraries.slice(0, 2) as DayItinerary[])
      for (const { name } of day.destinations!)
        stops.push({ name: name!, dayId: day.id, state: 'there' });
  }
  /** Sign-outs take the copies off the phone. */
  async function saveAgain(userId: number): Promise<void> {
    const { id } = trips.get(userId)!;
    const { tripCache } = app();
    if (await tripCache.isTripCached({ id, type: 'user_trip' })) return;
    const path = `/users/${userId}/user_trip_preferences/${id}`;
    const trip: Trip = await otherPhones.get(userId)!.get(path);
    await tripCache.saveTrip(trip, trip.day_itineraries!);
  }

  const isRefusal = (call: unknown[]) =>
    String(call[0]).startsWith('[Places] The backend has refused');
  const refusals = () => jest.mocked(console.warn).mock.calls.filter(isRefusal).length;

  const known = (dayId: number, { name }: TripStop): Stop =>
    stops.find((stop) => stop.dayId === dayId && stop.name === name)!;

  function enter(dayId: number): Stop {
    const name = `place ${++last}`;
    const stop: Stop = { name, dayId, state: 'gone', notes: [null], isOwn: true };
    stops.push(stop);
    return stop;
  }
  const placeOf = ({ name }: Stop) =>
    ({ name, icon_key: 'cafe', latitude: 38 + roll(), longitude: -9, source: 'pin' }) as const;

  /** While it is under way its end is open; a refusal that the traveller hears of changes nothing. */
  async function risk(wanted: [Stop, Stop['state']][], deed: () => Promise<unknown>) {
    const before = wanted.map(([stop]) => stop.state);
    for (const [stop] of wanted) stop.state = 'open';
    try {
      await deed();
      for (const [stop, state] of wanted) stop.state = state;
    } catch (error) {
      const { name, message } = error as Error;
      story.push(`told: ${message}`);
      if (!['StopChangedError', 'PlaceSaveError'].includes(name)) return;
      wanted.forEach(([stop], i) => (stop.state = before[i]));
    }
  }

  /** What else happens to the trip, on a phone that is always online. */
  async function elsewhere(userId: number, dayId: number): Promise<void> {
    const phone = otherPhones.get(userId)!;
    const path = `/user_day_itineraries/${dayId}`;
    const sent = async (method: string, to: string, body: object) => {
      const { status } = await phone.call(method, path + to, body);
      if (status >= 300) throw new Error(`status ${status}`);
    };
    if (roll() < 0.6) {
      const stop = { ...enter(dayId), isOwn: false };
      stops[stops.length - 1] = stop;
      const custom_place = placeOf(stop);
      const body = { custom_place, client_key: `other ${stop.name}`, position: 99 };
      return risk([[stop, 'there']], () => sent('POST', '/stops', body));
    }
    const day: DayItinerary = await phone.get(path).catch(() => null);
    const gone = day?.destinations && pick(day.destinations);
    if (!gone) return;
    const stop = known(dayId, gone);
    return risk([[stop, 'gone']], () =>
      sent('DELETE', `/stops/${gone.trip_day_destination_id}`, {}),
    );
  }

  return {
    async act({ user }: Person): Promise<void> {
      await saveAgain(user.id);
      const trip = trips.get(user.id)!;
      const dayId = pick(trip.day_itineraries!.slice(0, 2)).id;
      const offline = roll() < 0.2;
      const deed = pick(['add', 'add', 'move', 'note', 'remove', 'elsewhere'] as const);
      story.push(`${deed} a stop on ${dayId}${offline ? ' in offline mode' : ''}`);
      if (deed === 'elsewhere') return elsewhere(user.id, dayId);

      const { addOwnPlace, setStopPlace, removeStop, changeOwnPlace, readDay } = app();
      const address = { id: trip.id, type: 'user_trip', userId: user.id } as const;
      const day = await readDay(address, dayId, { trip, offline });
      const list = day!.destinations!;
      const shown = { trip: address, day: day!, offline };
      if (deed === 'add') {
        const stop = enter(dayId);
        const options = { place: placeOf(stop), position: list.length };
        return risk([[stop, 'there']], () => addOwnPlace(shown, options));
      }
      // What was added last may still wait.
      const chosen = roll() < 0.6 ? list.at(-1) : pick(list);
      if (!chosen) return;
      const former = known(dayId, chosen);
      former.row = chosen.trip_day_destination_id;
      former.place = chosen.custom_place_id;
      if (deed === 'remove') return risk([[former, 'gone']], () => removeStop(shown, chosen));
      if (deed === 'move') {
        const stop = enter(dayId);
        stop.isOwn = false;
        const options = { place: placeOf(stop), scope: 'night' } as const;
        return risk(
          [
            [former, 'gone'],
            [stop, 'there'],
          ],
          () => setStopPlace(shown, chosen, options),
        );
      }
      if (!former.notes) return;
      const note = `note ${++last}`;
      const before = former.notes;
      former.notes = [...before, note];
      await changeOwnPlace(shown, chosen, { note }).then(
        () => (former.notes = [note]),
        (error: Error) => {
          story.push(`told: ${error.message}`);
          if (error.name !== 'TypeError') former.notes = before;
        },
      );
    },

    /** At a sign-out, what still waits is sent once and then discarded. */
    async leave({ user }: Person): Promise<void> {
      const entries = JSON.parse((await kv.get('@custom_place_queue')) ?? '[]') as Entry[];
      for (const { userId, request } of entries)
        for (const stop of userId === user.id ? stops : []) {
          const { place, tripDayDestinationId: row, customPlaceId } = request;
          const isMeant = place?.name === stop.name || (!!row && row === stop.row);
          if (isMeant) stop.state = 'open';
          if (isMeant || (customPlaceId && customPlaceId === stop.place)) delete stop.notes;
        }
    },

    async check({ user }: Person): Promise<void> {
      const trip = trips.get(user.id)!;
      const address = { id: trip.id, type: 'user_trip', userId: user.id } as const;
      for (const { id } of trip.day_itineraries!.slice(0, 2)) {
        const day: DayItinerary = await otherPhones
          .get(user.id)!
          .get(`/user_day_itineraries/${id}`);
        const names = day.destinations!.map(({ name }) => name!);
        const mine = stops.filter(({ dayId }) => dayId === id);
        const lost = mine.filter(({ name, state }) => state === 'there' && !names.includes(name));
        const back = mine.filter(({ name, state }) => state === 'gone' && names.includes(name));
        expect([story, names]).toEqual([story, [...new Set(names)]]);
        // Whoever was refused was told.
        if (refusals()) expect([...lost, ...back].length).toBeLessThanOrEqual(2 * refusals());
        else {
          expect([story, lost, back]).toEqual([story, [], []]);
          const own = mine.filter(({ isOwn, name }) => isOwn && names.includes(name));
          const inOrder = names.filter((name) => own.some((stop) => stop.name === name));
          expect([story, inOrder]).toEqual([story, own.map(({ name }) => name)]);
          for (const { name, notes } of own) {
            const { note } = day.destinations!.find((stop) => stop.name === name)!;
            if (notes)
              expect([story, name, notes]).toEqual([story, name, expect.arrayContaining([note])]);
          }
        }
        app().recentTrips.outdate(address);
        const seen = await app().readDay(address, id, { trip, offline: false });
        expect([story, seen!.destinations!.map(({ name }) => name)]).toEqual([story, names]);
      }
      const queue = JSON.parse((await kv.get('@custom_place_queue')) ?? '[]') as Entry[];
      expect([story, queue.filter(({ userId }) => userId === user.id)]).toEqual([story, []]);
    },
  };
}
