import type { DayItinerary, TripStop } from '@/records/trip';

import { buildOfflineDayPlan, todaysPlan } from './dayPlan';
import { daySchedule } from './daySchedule';
import { clockText } from './moments';

const TOWNS = {
  Paris: { latitude: 48.85, longitude: 2.35, timezone: 'Europe/Paris' },
  London: { latitude: 51.51, longitude: -0.13, timezone: 'Europe/London' },
  'New York': { latitude: 40.71, longitude: -74.01, timezone: 'America/New_York' },
  'San Francisco': { latitude: 37.77, longitude: -122.42, timezone: 'America/Los_Angeles' },
  Seoul: { latitude: 37.57, longitude: 126.98, timezone: 'Asia/Seoul' },
  Honolulu: { latitude: 21.31, longitude: -157.86, timezone: 'Pacific/Honolulu' },
};
type Town = keyof typeof TOWNS;

/** A day in each town with the journey on the second one, and a museum in each that knows its clock. */
function journey([from, to]: [Town, Town], gate: Partial<TripStop>, evening: Partial<TripStop>) {
  const stop = (id: number, town: Town, more: Partial<TripStop> = {}): TripStop => {
    const { latitude, longitude } = TOWNS[town];
    return { id, name: `${town} ${id}`, latitude: latitude + id / 1000, longitude, ...more };
  };
  const hub = { transit_hub_type: 'airport' } as const;
  const days: Partial<DayItinerary>[] = [
    { destinations: [stop(1, from)] },
    {
      transportation_mode: 'plane',
      location_to_start: stop(2, from, hub),
      destinations: [stop(3, to, { ...hub, ...gate }), stop(4, to, evening)],
    },
    { destinations: [stop(5, to)] },
  ];
  return {
    trip: { id: 1, type: 'user_trip', from_date: '2027-06-07' },
    dayItineraries: new Map(days.map((day, i) => [i + 1, { id: i, day_index: i + 1, ...day }])),
    destinationDetails: new Map([
      [1, { timezone: TOWNS[from].timezone }],
      [5, { timezone: TOWNS[to].timezone }],
    ]),
  };
}

const landing = (from: number, way: number): Partial<TripStop> => ({
  visit: { from, to: from, way },
});
const visit = (from: number): Partial<TripStop> => ({ visit: { from, to: from + 60 } });
const dinner = { booking: { source: 'reservation', kind: 'dining', start_time: '19:30' } };

test.each<[Town, Town, Partial<TripStop>, Partial<TripStop>, string]>([
  ['Paris', 'London', landing(655, 140), visit(720), '09:30–10:55, 11:50–12:00'],
  ['London', 'Paris', landing(775, 140), visit(840), '09:30–12:55, 13:50–14:00'],
  // Westward the clock may show less when one lands than when one has left.
  ['London', 'New York', landing(720, 450), visit(1080), '09:25–12:00, 17:50–18:00'],
  ['Seoul', 'San Francisco', landing(300, 690), visit(1080), '09:25–05:00, 17:50–18:00'],
  // Over the date line one lands tomorrow, or yesterday.
  ['San Francisco', 'Seoul', landing(2350, 815), visit(2580), '09:30–15:10, 18:50–19:00'],
  ['Seoul', 'Honolulu', landing(-90, 480), visit(60), '09:25–22:30, 00:50–01:00'],
  // Most plans say nothing of hours.
  ['San Francisco', 'Seoul', {}, dinner, '07:30–15:12, 19:10–19:20'],
])('from %s to %s each time is read on the clock of its place', (from, to, gate, then, times) => {
  const plan = buildOfflineDayPlan(journey([from, to], gate, then), 2)!;
  const told = daySchedule(plan).map(
    ({ leaveBy, arrival }) => `${clockText(leaveBy)}–${clockText(arrival)}`,
  );
  expect(told.join(', ')).toBe(times);
});

test('a day lasts from midnight where it begins to midnight where it ends', () => {
  const trip = journey(['Paris', 'London'], {}, {});
  const dayAt = (now: string) => todaysPlan(trip, new Date(now))?.dayIndex;
  expect(['2027-06-07T21:59Z', '2027-06-07T22:01Z', '2027-06-08T22:59Z'].map(dayAt)).toEqual([
    1, 2, 2,
  ]);
  expect(dayAt('2027-06-08T23:01Z')).toBe(3);
});
