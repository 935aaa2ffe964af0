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
    kind: string;
    dayId: number;
    place?: { name: string };
    tripDayDestinationId?: number;
    customPlaceId?: number;
  };
};

/** The app as it runs now: a restarted one has modules of its own. */
const app = () => ({
  ...jest.requireActual<typeof import('./changeStops')>('./changeStops'),
  ...jest.requireActual<typeof import('./orderStops')>('./orderStops'),
  ...jest.requireActual<typeof import('../open/readDay')>('../open/readDay'),
  ...jest.requireActual<typeof import('../open/recentTrips')>('../open/recentTrips'),
  ...jest.requireActual<typeof import('../copies/tripCache')>('../copies/tripCache'),
});

const SAMPLES = ['maya', 'layla'];

const among = (names: string[], others: string[]) => names.filter((name) => others.includes(name));
const withOne = <T>(list: T[], at: number, one: T): T[] => [
  ...list.slice(0, at),
  one,
  ...list.slice(at),
];

/** Stops that travellers add, move, remove and order on two phones, and what must have become of them. */
export async function stopDeeds({ roll, story, people, origin, kv }: Setting) {
  const pick = <T>(list: readonly T[]): T => list[Math.floor(roll() * list.length)];
  const stops: Stop[] = [];
  /** In one of these the stops of a day must stand. There is none where that may be another phone's. */
  const orders = new Map<number, string[][]>();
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
    for (const day of trip.day_itineraries.slice(0, 2) as DayItinerary[]) {
      const names = day.destinations!.map(({ name }) => name!);
      orders.set(day.id, [names]);
      stops.push(...names.map((name): Stop => ({ name, dayId: day.id, state: 'there' })));
    }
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
  const reline = (dayId: number, line: (names: string[]) => string[]) =>
    orders.set(dayId, orders.get(dayId)!.map(line));
  /** One of the stops goes elsewhere. The last one stays: it is most often the bed. */
  function withOneMoved<T>(list: readonly T[]): T[] {
    const places = list.length - 1;
    const from = Math.floor(roll() * places);
    const by = 1 + Math.floor(roll() * (places - 1));
    const others = list.filter((_, i) => i !== from);
    return withOne(others, (from + by) % places, list[from]);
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
    const chance = roll();
    if (chance < 0.5) {
      const stop = { ...enter(dayId), isOwn: false };
      stops[stops.length - 1] = stop;
      const custom_place = placeOf(stop);
      const body = { custom_place, client_key: `other ${stop.name}`, position: 99 };
      return risk([[stop, 'there']], () => sent('POST', '/stops', body));
    }
    const day: DayItinerary = await phone.get(path).catch(() => null);
    const list = day?.destinations ?? [];
    if (chance < 0.7 && list.length > 2) {
      orders.set(dayId, []);
      const rows = withOneMoved(list).map((stop) => stop.trip_day_destination_id);
      const body = { trip_day_destination_ids: rows, client_key: `other ${++last}` };
      return risk([], () => sent('PATCH', '/reorder_destinations', body));
    }
    const gone = pick(list);
    if (!gone) return;
    const stop = known(dayId, gone);
    return risk([[stop, 'gone']], () =>
      sent('DELETE', `/stops/${gone.trip_day_destination_id}`, {}),
    );
  }

  async function read(trip: Trip, dayId: number, offline: boolean) {
    const address = { id: trip.id, type: 'user_trip', userId: trip.user_id } as const;
    const day = await app().readDay(address, dayId, { trip, offline });
    return { trip: address, day: day!, offline };
  }

  async function order(shown: Awaited<ReturnType<typeof read>>): Promise<void> {
    const { id, destinations } = shown.day;
    if (destinations!.length < 3) return;
    const wanted = withOneMoved(destinations!);
    const names = wanted.map(({ name }) => name!);
    const before = orders.get(id)!;
    if (before.length) orders.set(id, [...before, names]);
    await app()
      .orderStops(shown, wanted)
      .then(
        () => orders.set(id, [names]),
        // The session may have ended meanwhile.
        ({ name }: Error) => expect(name).toBe('PlaceSaveError'),
      );
  }

  return {
    async act({ user }: Person): Promise<void> {
      await saveAgain(user.id);
      const trip = trips.get(user.id)!;
      const dayId = pick(trip.day_itineraries!.slice(0, 2)).id;
      const offline = roll() < 0.2;
      const deed = pick(['add', 'add', 'move', 'note', 'remove', 'order', 'elsewhere'] as const);
      story.push(`${deed} a stop on ${dayId}${offline ? ' in offline mode' : ''}`);
      if (deed === 'elsewhere') return elsewhere(user.id, dayId);

      const { addOwnPlace, setStopPlace, removeStop, changeOwnPlace } = app();
      // Whose session has ended sees no day.
      const look = () =>
        read(trip, dayId, offline).catch((error: { status?: number }) => {
          if (!error.status) throw error;
        });
      const shown = await look();
      if (!shown) return;
      const list = shown.day.destinations!;
      if (deed === 'add') {
        const stop = enter(dayId);
        const position = roll() < 0.5 ? list.length : Math.floor(roll() * list.length);
        const before = list.slice(0, position);
        reline(dayId, (names) => {
          const last = before.findLast(({ name }) => names.includes(name!));
          return withOne(names, last ? names.indexOf(last.name!) + 1 : 0, stop.name);
        });
        const options = { place: placeOf(stop), position };
        await risk([[stop, 'there']], () => addOwnPlace(shown, options));
        // Many a place is dragged to where it belongs as soon as it is there.
        const now = roll() < 0.3 && (await look());
        return now ? order(now) : undefined;
      }
      if (deed === 'order') return order(shown);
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
        reline(dayId, (names) =>
          names.flatMap((name) => (name === former.name ? [name, stop.name] : name)),
        );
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
      for (const { request } of entries.filter(({ userId }) => userId === user.id)) {
        if (request.kind === 'reorder') orders.set(request.dayId, []);
        for (const stop of stops) {
          const { place, tripDayDestinationId: row, customPlaceId } = request;
          const isMeant = place?.name === stop.name || (!!row && row === stop.row);
          if (isMeant) stop.state = 'open';
          if (isMeant || (customPlaceId && customPlaceId === stop.place)) delete stop.notes;
        }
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
          const known = orders.get(id)!;
          const fits = (order: string[]) => `${among(order, names)}` === `${among(names, order)}`;
          expect([story, names, known.some(fits) ? [] : known]).toEqual([story, names, []]);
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
