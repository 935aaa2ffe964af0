/*
 * Tests the ordering of a day's stops, first on whole sample trips and then on a tiny day built by
 * hand. The sample trips are saved to the trip cache before the call and cleared afterwards, while
 * the tiny day gets its opening hours from a scripted backend.
 */
import { scriptBackend } from '@/core/client/scriptedBackend';
import type { DayItinerary, TripStop } from '@/records/trip';

import { tripCache } from '../copies/tripCache';
import { isOfJourney } from '../facts/hubs';
import { roomsToMove } from '../facts/roomToMove';
import { buildOfflineDayPlan } from '../timing/dayPlan';
import { daySchedule } from '../timing/daySchedule';
import { minutesOf } from '../timing/moments';
import { plannedTrip } from '../timing/plannedTrip.testkit';
import { bestOrder } from './bestOrder';

test('a day that was turned around gets back its meals and finds every door open', async () => {
  const saved = plannedTrip('2 days in Rome, then 2 days in Florence, from 3 to 6 May 2027');
  const { trip, dayItineraries, destinationDetails: details } = saved;
  // Saved first, because bestOrder is handed only the trip, the day and the stops, and none of the
  // details.
  await tripCache.saveTrip(trip, [...dayItineraries.values()], { details });
  /** Which meal is at which table, what is closed, and where the stations stand. */
  const factsOf = (day: DayItinerary, destinations: TripStop[]) => {
    // A copy of the map, so that trying out an order leaves the planned days as they were for the
    // next comparison.
    const days = new Map(dayItineraries).set(day.day_index!, { ...day, destinations });
    const plan = buildOfflineDayPlan({ ...saved, dayItineraries: days }, day.day_index!)!;
    const meals = daySchedule(plan).flatMap(({ stop: { name, role }, arrival, status }) => {
      const hour = minutesOf(arrival);
      // Minutes of the day: before 11:00 is breakfast, before 16:00 lunch, before 17:30 tea. A
      // table reached at 12:30 is 750 and counts as lunch.
      const meal = hour < 660 ? 'breakfast' : hour < 960 ? 'lunch' : hour < 1050 ? 'tea' : 'dinner';
      if (status === 'closed') return `${name} is closed`;
      return role === 'table' ? `${meal} at ${name}` : [];
    });
    // The index is part of the text, so a station has to come back to the very same position.
    // Other stops leave a false, which keeps the lengths comparable.
    const stations = destinations.map((stop, i) => isOfJourney(stop) && `${i}. ${stop.name}`);
    return [...meals.toSorted(), stations, destinations.at(-1)?.name];
  };
  for (const day of dayItineraries.values()) {
    const planned = day.destinations!;
    // Mirrors each stop within its room: with room from 1 to 4, place 1 gets stop 4 and place 2
    // gets stop 3. A stop without room stays where it is.
    const turned = roomsToMove(day).map((room, i) => planned[room ? room.from + room.to - i : i]);
    const { stops, isBetter } = await bestOrder(trip, day, turned);
    expect(isBetter).toBe(true);
    // The facts are compared and not the stops one by one, so sights may trade places as long as
    // meals, closed doors, stations and the last stop agree.
    expect(factsOf(day, stops)).toEqual(factsOf(day, planned));
    // In the order of the plan there is nothing to mend.
    expect(await bestOrder(trip, day, planned)).toMatchObject({ mended: [] });
  }
  await tripCache.clearAll();
});

test('less way is no reason to stand about all morning', async () => {
  const saved = plannedTrip('Rome and Florence, 5 days from 2 February 2027');
  const day = saved.dayItineraries.get(2)!;
  await tripCache.saveTrip(saved.trip, [day], { details: saved.destinationDetails });
  const { stops, savedMinutes } = await bestOrder(saved.trip, day, day.destinations!);
  expect(savedMinutes).toBeGreaterThan(5);
  // With the Forum after lunch it would be less way still, and nothing to do from 10:15 to 12:15.
  expect(stops.slice(0, 3).map(({ name }) => name)).toEqual([
    'Roman Forum and Palatine Hill',
    'Capitoline Museums',
    'Da Enzo al 29',
  ]);
  await tripCache.clearAll();
});

/** Side by side, on a day of a trip that has no date. */
const stop = (id: number): TripStop => ({
  id,
  trip_day_destination_id: id,
  place_id: `p${id}`,
  latitude: 41.9,
  longitude: 12.5 + id / 1000,
});
const mornings = { has_hours: true, hours: { we: [[540, 660]] } };

// The museum is handed in last. With hours that end at 660, which is 11:00, it moves to the front
// and counts as one thing mended. When its answer is lost, the order stays and nothing is mended.
test.each<[string, number, 'lost' | [number, object], number[]]>([
  ['asks when places open', 1, [200, { parsed_open_hours: mornings }], [1, 8, 9]],
  ['goes on without an answer', 2, 'lost', [8, 9, 2]],
])('%s', async (_, museum, answer, expected) => {
  jest.spyOn(console, 'warn').mockImplementation();
  const path = (id: number) => `GET /destinations/${id}/details.json`;
  // Stops 8 and 9 have no details in either row, so only the museum's answer can make the
  // difference.
  scriptBackend({ [path(museum)]: answer, [path(8)]: [404], [path(9)]: [404] });
  const day = { id: 1, day_index: 1, location_to_start: stop(5), location_for_sleep: stop(5) };
  const { stops, mended } = await bestOrder({ id: 3 }, day, [8, 9, museum].map(stop));
  expect(stops.map(({ id }) => id)).toEqual(expected);
  expect(mended).toHaveLength(answer === 'lost' ? 0 : 1);
});
