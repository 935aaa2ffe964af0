/*
 * Pins down the hours that daySchedule gives to the stops of one Monday in Rome. Each case names
 * its stops with what is known of them; arrivalsAt puts a hotel before them, makes all ways
 * equally long and turns the schedule into one line of text. So a case differs from the next only
 * in plans, bookings, opening hours and order.
 */
import type { OpenWindow } from '@/records/destination';

import { daySchedule } from './daySchedule';
import { clockText, instantOn } from './moments';
import type { DayStop, PlanStop } from './timing.types';

type Given = Partial<Pick<PlanStop, 'planned' | 'reservation' | 'role'>> & {
  hours?: OpenWindow[];
};

/** A Monday. */
const day = { date: '2024-06-03', timezone: 'Europe/Rome' };

/** 20 minutes and a few to spare from stop to stop. */
function arrivalsAt(
  given: Record<string, Given>,
  { aboardBy, dayIndex }: { aboardBy?: number; dayIndex?: number } = {},
): string {
  // The keys keep the order in which they are written, which is the order of the day. The hotel is
  // where the day starts and gets no visit of its own.
  const stops = ['hotel', ...Object.keys(given)].map((name): DayStop => {
    const { hours, ...more } = given[name] ?? {};
    // An empty list means closed on this Monday, while no hours at all mean that nobody knows; the
    // schedule treats the two differently.
    const parsedOpenHours = hours ? { hours: { mo: hours } } : null;
    return {
      ...day,
      id: null,
      stopKey: name,
      name,
      latitude: 0,
      longitude: 0,
      parsedOpenHours,
      ...more,
    };
  });
  const legDurationsSeconds = stops.slice(1).map(() => 1200);
  const ship = aboardBy && { aboardBy: { ...day, at: instantOn(day, aboardBy) } };
  // A status is written out only where it isn't ok, so a bare time also says that the visit fits
  // the opening hours.
  return daySchedule({ stops, legDurationsSeconds, dayIndex, ...ship })
    .map(({ stop, arrival, status }) =>
      [stop.name, clockText(arrival), status === 'ok' ? '' : status].join(' ').trim(),
    )
    .join(', ');
}

const plan = (from: number, to: number, is_written?: boolean): Given => ({
  planned: { from, to, is_written },
});
const dinner: Given = { reservation: { kind: 'dining', startMinutes: 1200 } };

// Times are minutes from midnight. A planned hour holds only while no later stop has an earlier
// one: the bar at 1200 before a museum at 690 loses its hour and opens the day at 09:00, while the
// museum keeps 11:30. An hour that can't be reached moves back: a museum from 09:00 that keeps its
// 120 minutes, and then 25 for the way, puts the park at 11:25 instead of 11:10.
test.each<[string, Record<string, Given>, string]>([
  [
    'the hours of the plan hold',
    { museum: plan(540, 660), park: plan(690, 750), bar: plan(1200, 1290) },
    'museum 09:00, park 11:30, bar 20:00',
  ],
  [
    'a stop that joins it moves what follows as little as it can',
    { museum: plan(540, 660), bakery: {}, park: plan(690, 750), bar: plan(1200, 1290) },
    'museum 09:00, bakery 10:45, park 12:10, bar 20:00',
  ],
  [
    'a stop that was put first gives up its hour, and the others keep theirs',
    { bar: plan(1200, 1290), museum: plan(690, 750), park: plan(800, 860) },
    'bar 09:00, museum 11:30, park 13:20',
  ],
  [
    'what the traveler has written is fixed, however long the visit before it',
    { museum: plan(540, 720), tour: plan(600, 660, true) },
    'museum 09:00, tour 10:00',
  ],
  [
    'what follows waits for a visit of which the traveler has said how long it takes',
    { museum: { planned: { from: 540, to: 660, keeps_length: true } }, park: plan(670, 730) },
    'museum 09:00, park 11:25',
  ],
  [
    'a written hour stands before the opening, on a closed day, and however near the next one is',
    {
      tour: { ...plan(540, 600, true), hours: [[600, 1020]] },
      lunch: { ...plan(750, 810, true), hours: [], role: 'table' },
      dinner: { ...plan(1170, 1260, true), hours: [[1200, 1380]], role: 'table' },
      bar: plan(1185, 1260, true),
    },
    'tour 09:00 opens_later, lunch 12:30 closed, dinner 19:30 opens_later, bar 19:45',
  ],
  [
    'no train leaves earlier for an hour that it misses',
    { park: plan(540, 600), train: { ...plan(645, 645), role: 'hub' }, tour: plan(600, 660, true) },
    'park 09:00, train 10:45, tour 10:00',
  ],
  [
    'without a plan the day begins at nine and is spread up to the booking',
    { castle: {}, museum: { hours: [[600, 1020]] }, dinner },
    'castle 09:00, museum 13:10, dinner 19:50 opens_later',
  ],
  [
    'people get up early for a market at dawn only',
    { market: { hours: [[420, 540]] }, museum: { hours: [[420, 1020]] } },
    'market 08:00, museum 12:40',
  ],
  [
    'lunch and dinner are at their hours, also where a kitchen is always open',
    { castle: {}, lunch: { role: 'table' }, park: {}, dinner: { role: 'table' } },
    'castle 09:00, lunch 12:05, park 15:45, dinner 19:35',
  ],
  [
    'where both meals follow one another, the second is dinner',
    { castle: {}, lunch: { role: 'table' }, dinner: { role: 'table' } },
    'castle 09:00, lunch 12:20, dinner 19:30',
  ],
  [
    'a meal that was put elsewhere stays the one that it is',
    {
      lunch: { ...plan(750, 810), role: 'table' },
      castle: plan(540, 720),
      dinner: { ...plan(1170, 1260), role: 'table' },
      park: plan(840, 900),
    },
    'lunch 11:30, castle 12:35, dinner 18:30, park 19:55',
  ],
  [
    'a closed day takes no time, and a booking is met at any price',
    { castle: { hours: [] }, museum: { hours: [[1140, 1320]] }, dinner },
    'castle 09:00 closed, museum 19:00, dinner 20:00',
  ],
])('%s', (_, stops, expected) => {
  expect(arrivalsAt(stops)).toBe(expected);
});

test('whoever came by ship is back in time', () => {
  // One has to be done by 17:00, 30 minutes before the 17:30 on board. The time to spare is spread
  // by position: the park takes a third of its own and the beach two thirds, which gives about 876
  // minutes, rounded down to 875 or 14:35.
  const open: Given = { hours: [[540, 1320]] };
  expect(arrivalsAt({ castle: open, park: open, beach: open }, { aboardBy: 1050 })).toBe(
    'castle 09:00, park 11:45, beach 14:35',
  );
});

test('on the first day nobody is in town before the plan has them there', () => {
  // The day begins at the earliest planned hour, 12:00, and not at nine. The park comes first in
  // the list and gives up its 14:00 for that; the castle then has to wait until the park and the
  // way are done.
  const arrival = { park: plan(840, 900), castle: plan(720, 780) };
  expect(arrivalsAt(arrival, { dayIndex: 1 })).toBe('park 12:00, castle 13:05');
});
