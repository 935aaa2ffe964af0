/*
 * Checks which day of a trip is found for a given moment, which stops that day keeps and where it
 * begins. The first tests save small trips in the trip cache and read them back with
 * loadOfflineDayPlan, so they share that cache and the phone's time zone. The later ones hand a
 * trip straight to buildOfflineDayPlan, and where hours matter the plan goes on into daySchedule
 * and is compared as clock times.
 */
import { setTimeZone } from '@/core/tools/timeZone.testkit';
import type { DestinationDetails } from '@/records/destination';
import type { DayItinerary, Place, Trip, TripStop } from '@/records/trip';

import { clockOf } from '../../../server/planner/guide/openHours';
import { flightHours } from '../../../server/trips/day/flightHours';
import { tripCache } from '../copies/tripCache';
import { positionOf } from '../facts/position';
import { buildOfflineDayPlan } from './dayPlan';
import { daySchedule } from './daySchedule';
import { loadOfflineDayPlan } from './loadOfflineDayPlan';
import { clockText } from './moments';
import { plannedTrip } from './plannedTrip.testkit';

// Far west of Paris, so that a day found by the phone's clock instead of the clocks at its stops
// would have another date in the tests near midnight.
beforeAll(() => setTimeZone('America/New_York'));
// Several tests save trips under the ids 1 and 2, and a trip left over from one could be found by
// the next.
afterEach(() => tripCache.clearAll());

/**
 * A hundredth of a degree per id puts neighbours some 730 m apart at this latitude: different
 * positions, but well below the 5000 m from which dayPlan.ts takes stops to be in different towns.
 */
const place = (id: number, fields: Partial<TripStop> = {}): TripStop => ({
  id,
  name: `Place ${id}`,
  latitude: 48.8,
  longitude: id / 100,
  ...fields,
});

/** A day for each place, numbered from `base`. */
async function save(id: number, from_date: string, base: number, zones: string[]): Promise<void> {
  // The place is numbered by its position and not by `base`, so its name proves which day was
  // taken: Place 2 is on the second day, whether that one is stored as 1 or 2.
  const days = zones.map<DayItinerary>((_, i) => ({
    id: 100 + i,
    day_index: base + i,
    transportation_mode: 'walking',
    destinations: [place(i + 1)],
  }));
  const details = new Map<number, DestinationDetails>(
    zones.map((timezone, i) => [i + 1, { timezone }]),
  );
  // The length matters as much as the start: dayIndexFor gives null for a date beyond no_of_days.
  const trip: Trip = { id, type: 'user_trip', from_date, no_of_days: zones.length };
  await tripCache.saveTrip(trip, days, { details });
}

const planAt = async (now: string, preferTripId?: number) => {
  const plan = await loadOfflineDayPlan({ now: Date.parse(now), preferTripId });
  return plan && `trip ${plan.tripId}, day ${plan.dayIndex}, ${plan.date}: ${plan.stops[0].name}`;
};

const PARIS = 'Europe/Paris';

// Stored days may count from 0 or 1, while the dayIndex of a plan counts from 1 in both cases.
test.each([0, 1])('finds today on a trip that counts from %d', async (base) => {
  // Clocks change on the second night.
  await save(1, '2025-03-29', base, [PARIS, PARIS, PARIS]);
  // In Paris it is 23:30 on the 28th, half an hour before the trip; an hour later it is 00:30 on
  // its first day.
  expect(await planAt('2025-03-28T22:30Z')).toBeNull();
  expect(await planAt('2025-03-28T23:30Z')).toBe('trip 1, day 1, 2025-03-29: Place 1');
  expect(await planAt('2025-03-30T21:30Z')).toBe('trip 1, day 2, 2025-03-30: Place 2');
  // Summer time makes this 00:30 on the 31st. With the winter offset of the first day it would
  // still be 23:30 on the 30th.
  expect(await planAt('2025-03-30T22:30Z')).toBe('trip 1, day 3, 2025-03-31: Place 3');
  expect(await planAt('2025-03-31T22:30Z')).toBeNull();
});

test('each day goes by the clocks of its own places', async () => {
  const [TOKYO, HONOLULU] = ['Asia/Tokyo', 'Pacific/Honolulu'];
  await save(1, '2025-05-01', 1, [TOKYO, HONOLULU, HONOLULU]);
  // 15:00 on 3 May in Tokyo, but 20:00 on 2 May in Honolulu. Only the second day has its own date
  // on its own clock.
  const evening = '2025-05-03T06:00Z';
  expect(await planAt(evening)).toBe('trip 1, day 2, 2025-05-02: Place 2');
  expect(await loadOfflineDayPlan({ now: Date.parse(evening) })).toMatchObject({
    stops: [{ timezone: HONOLULU }],
  });
  await save(2, '2025-05-01', 1, [HONOLULU, TOKYO]);
  // Both days are today now: it is 17:00 on 1 May in Honolulu and noon on 2 May in Tokyo. The
  // phone shows noon, which decides for the second day.
  setTimeZone(TOKYO);
  // It is still the first day in Honolulu, while the traveller has landed.
  expect(await planAt('2025-05-02T03:00Z', 2)).toBe('trip 2, day 2, 2025-05-02: Place 2');
});

test('of two trips the wanted one comes first, and another when it has no day', async () => {
  await save(1, '2025-05-01', 1, [PARIS]);
  await save(2, '2025-05-01', 1, [PARIS, PARIS]);
  expect(await planAt('2025-05-01T12:00Z', 2)).toMatch('trip 2');
  expect(await planAt('2025-05-01T12:00Z', 1)).toMatch('trip 1');
  // The only day of trip 1 is over, so the wish for it gives way to a trip that has a day.
  expect(await planAt('2025-05-02T12:00Z', 1)).toMatch('trip 2, day 2');
});

test('takes each stop once, only those that are somewhere, and knows when the ship leaves', async () => {
  // The same stop starts and ends the day, so its key comes twice and the first one stays.
  const hotel = place(1);
  const reserved = { source: 'reservation', kind: 'show', start_time: '20:00', park: 'P' };
  // The place at 0, 0 has to be dropped before its key is taken, or it would keep out the second
  // one with id 2, which has a position and a booking. A latitude may also come as text.
  const destinations = [
    place(2, { latitude: 0, longitude: 0 }),
    place(2, { latitude: '48.85', longitude: 0, booking: reserved }),
    place(3, { stop_key: 'c:3' }),
    place(4, { latitude: null }),
    hotel,
  ];
  const day = { id: 9, day_index: 0, location_to_start: hotel, destinations };
  // The ports are keyed by the day from 1, although this day is stored as 0. 17:30 counts on the
  // ship's clock, which is 16:30 UTC in May; by the clock of Paris it would be 15:30.
  const agency_departure = {
    port_times: { 1: { arrive: '08:00', all_aboard: '17:30' } },
    ship_time_zone: 'Europe/London',
  };
  const dated = { from_date: '2025-05-01', timezone: PARIS };
  const trip: Trip = { id: 5, type: 'trip', ...dated, agency_departure };
  await tripCache.saveTrip(trip, [day]);
  const plan = await loadOfflineDayPlan({ target: new Date(2025, 4, 1) });
  expect(plan).toMatchObject({
    legDurationsSeconds: [752, 793],
    aboardBy: { at: Date.parse('2025-05-01T16:30Z'), timezone: 'Europe/London' },
  });
  // An array in toMatchObject must also have the same length, so this rules out the fourth place
  // and a second hotel.
  expect(plan?.stops).toMatchObject([
    { stopKey: 'd:1' },
    { id: 2, latitude: 48.85, reservation: { kind: 'show', startMinutes: 1200 } },
    { id: null, stopKey: 'c:3' },
  ]);
});

describe('the first day of a trip to Lisbon', () => {
  const [gate, bed] = [
    place(1, { name: 'Airport', latitude: 38.774, longitude: -9.134, is_airport: true }),
    place(2, { name: 'Hotel', latitude: 38.716, longitude: -9.136 }),
  ];
  const visit = { from: 660, to: 720 };
  const castle = place(3, { name: 'Castle', latitude: 38.714, longitude: -9.133, visit });
  const tower = place(4, { name: 'Eiffel Tower', latitude: 48.858, longitude: 2.294 });
  // There is no day before, so whether the airport is already behind the traveller depends on
  // their position and on the flight.
  const stopsOn = (traveller: Place | null, needs_arrival_flight = true, start = gate) => {
    const day: DayItinerary = {
      id: 1,
      day_index: 1,
      needs_arrival_flight,
      location_to_start: start,
      location_for_sleep: bed,
      destinations: [tower, castle, bed],
    };
    const plan = buildOfflineDayPlan(
      {
        trip: { id: 1, type: 'user_trip', from_date: '2027-05-03' },
        dayItineraries: new Map([[1, day]]),
        destinationDetails: new Map(),
        traveller: positionOf(traveller),
      },
      1,
    );
    return plan!.stops.map(({ name }) => name).join();
  };

  // Where the hotel begins the day it isn't listed again at the end, since both have one key:
  // Hotel,Castle and not Hotel,Castle,Hotel.
  test.each([
    ['nobody knows where the traveler is', null, true, 'Airport,Castle,Hotel'],
    ['they are still at home', tower, true, 'Airport,Castle,Hotel'],
    ['they have just landed', gate, true, 'Airport,Castle,Hotel'],
    ['they have arrived', castle, true, 'Hotel,Castle'],
    ['they don’t fly', null, false, 'Hotel,Castle'],
  ])('where it begins when %s', (_, traveller, flies, stops) => {
    expect(stopsOn(traveller, flies)).toBe(stops);
  });

  test('a tower in another country is no part of it, also where it was put first', () => {
    expect(stopsOn(null, true, tower)).toBe('Hotel,Castle');
  });
});

describe('a day with a booked flight', () => {
  // The two airports need different ids, or the second would be dropped as a repeated stop. The
  // time is written without a zone, as a clock at that airport shows it.
  const at = (iataCode: string, time: string, more: Partial<Place>) => ({
    iataCode,
    at: `${time}:00`,
    airport: place(iataCode === 'LHR' ? 7 : 8, { name: iataCode, is_airport: true, ...more }),
  });
  const london = { latitude: 51.47, longitude: -0.45, timezone: 'Europe/London' };
  const bangkok = { latitude: 13.69, longitude: 100.75, timezone: 'Asia/Bangkok' };
  const palace = place(9, {
    name: 'Palace',
    latitude: 13.75,
    longitude: 100.49,
    timezone: 'Asia/Bangkok',
    visit: { from: 960, to: 1020 },
  });
  const planOf = (day: Partial<DayItinerary>, traveller?: Place) =>
    buildOfflineDayPlan(
      {
        trip: { id: 1, type: 'user_trip', from_date: '2027-05-03' },
        dayItineraries: new Map([[1, { id: 1, day_index: 1, destinations: [palace], ...day }]]),
        destinationDetails: new Map(),
        traveller: positionOf(traveller),
      },
      1,
    )!;
  // A flight is a ride from hub to hub and is left out, so what remains is when to set out on the
  // ways between. The first stop of a plan has no way to it and doesn't appear.
  const leavings = (...given: Parameters<typeof planOf>) =>
    daySchedule(planOf(...given))
      .filter(({ isRide }) => !isRide)
      .map(({ stop, leaveBy }) => `${stop.name} ${clockText(leaveBy)}`);
  const landing = (leaves: string, lands: string) => ({
    location_to_start: at('BKK', lands, bangkok).airport,
    arrival_flight_status: {
      departure: at('LHR', leaves, london),
      arrival: at('BKK', lands, bangkok),
    },
  });

  test('begins on the way to the airport at home, and goes on from where one lands', () => {
    // No stop comes before LHR, so the plan puts a nameless one there; without it there would be
    // no time to leave home.
    expect(leavings(landing('2027-05-03T04:00', '2027-05-03T14:00'))).toEqual([
      'LHR 01:00',
      expect.stringMatching(/^Palace 1[45]:/),
    ]);
  });

  test('begins where one lands who has left the day before, and in town once one is there', () => {
    const day = landing('2027-05-02T22:00', '2027-05-03T14:00');
    expect(planOf(day).stops.map(({ name }) => name)).toEqual(['BKK', 'Palace']);
    // Seen at the palace, the traveller has the airport behind them, and then the plan leaves out
    // the whole flight.
    const today = landing('2027-05-03T04:00', '2027-05-03T14:00');
    expect(leavings(today, palace).join()).not.toContain('LHR');
  });

  test('ends on the way to the flight home, when the plan has the traveller leave', () => {
    const departure = at('BKK', '2027-05-03T21:30', bangkok);
    const status = { departure, arrival: at('LHR', '2027-05-04T04:00', london) };
    const day = { transportation_mode: 'bus', departure_flight_status: status };
    const planned = { id: 1, date: '2027-05-03', destinations: [palace], ...day };
    // The expected time comes from the server's own flightHours, so the two ways of reckoning
    // can't drift apart unnoticed.
    expect(leavings(day).at(-1)).toBe(`BKK ${clockOf(flightHours(planned).leaves)}`);
  });
});

test('a written hour that was put behind dinner leaves the day as it is', () => {
  const planned = plannedTrip('Rome and Florence, 5 days from 2 February 2027');
  const scheduleOf = (day: DayItinerary) => {
    // A copy of the map, so that the changed day doesn't leak into the schedule it is compared
    // with.
    const dayItineraries = new Map(planned.dayItineraries).set(day.day_index!, day);
    const plan = buildOfflineDayPlan({ ...planned, dayItineraries }, day.day_index!)!;
    return daySchedule(plan).map(({ stop, arrival }) => `${stop.name} ${clockText(arrival)}`);
  };
  for (const index of [2, 3, 4]) {
    const day = planned.dayItineraries.get(index)!;
    const visits = day.destinations!.slice(0, -1);
    const museum = visits.find(({ visit, transit_hub_type }) => visit && !transit_hub_type)!;
    // The hours stay the same and only the mark is new, so any difference in the schedule comes
    // from the order.
    const written = { ...museum, visit: { ...museum.visit!, is_written: true } };
    const others = visits.filter((stop) => stop !== museum);
    // The museum goes behind all other visits but before the last stop, which still ends the day.
    // Without isAsListed the list passes through inTimeForHours, which has to undo the move.
    const destinations = [...others, written, day.destinations!.at(-1)!];
    expect(scheduleOf({ ...day, destinations })).toEqual(scheduleOf(day));
  }
});
