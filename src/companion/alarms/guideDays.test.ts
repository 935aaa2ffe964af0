/*
 * Plans whole trips through the cities of the guide, builds alarms as of midnight and holds them
 * against what the traveller reads. The first test compares each timed visit with its alarm and
 * gathers the faults of all cities. The other two look at the day on which a trip changes towns,
 * by car and from a hotel to a station. Times are minutes of the day.
 */
import { weekdayKeyOf } from '@/trips/timing/calendarDate';
import { buildOfflineDayPlan } from '@/trips/timing/dayPlan';
import { dayWindows } from '@/trips/timing/openHours';
import { plannedTrip } from '@/trips/timing/plannedTrip.testkit';
import type { OfflineDayPlan } from '@/trips/timing/timing.types';
import { zonedTimeToEpoch } from '@/trips/timing/tripClock';

import { allCities, placeById } from '../../../server/planner/guide/places';
import type { Entry } from '../../../server/planner/days/entry.types';
import type { PlannedDay, PlannedStop } from '../../../server/planner/days/plan.types';
import type { DayAlarm } from './alarm.types';
import { alarmNotice } from './alarmNotice';
import { buildDayAlarmsForPlan } from './buildDayAlarms';
import { dayAlarmTexts } from './dayAlarmTexts';

/** What would lead a traveller astray who reads of a visit and hears its alarm. */
function faultsOf(
  { from }: Entry<PlannedStop>,
  before: Entry<PlannedStop> | undefined,
  alarm: DayAlarm | undefined,
  plan: OfflineDayPlan,
) {
  if (!alarm) return ['never rings'];
  const { departByMinutes = 0, travelMinutes = 0, isWayUnknown } = alarm.context;
  const at = plan.stops.findIndex(({ stopKey }) => stopKey === alarm.stopKey);
  const { body } = alarmNotice(plan, alarm, dayAlarmTexts.t);
  const arrival = departByMinutes + travelMinutes;
  const hours = plan.stops[at].parsedOpenHours;
  // With a door that opens at 540, an arrival at 536 passes and one at 535 doesn't. Arriving in
  // the very minute of closing counts as shut.
  const isOpen = dayWindows(hours, weekdayKeyOf(plan.date)).some(
    // People read the clock by five minutes, and wait so long at a door.
    ([open, close]) => open < arrival + 5 && arrival < close,
  );
  // Each check yields its text or false, and the filter keeps the texts. An arrival may differ
  // from the text by up to five minutes, but the alarm itself has to ring before the visit begins.
  // Without an earlier entry, or one with an end, the time elsewhere counts as 0.
  return [
    alarm.fireAtMinutes >= from! && 'rings when the visit should have begun',
    Math.abs(arrival - from!) > 5 && 'arrives at another hour than the text says',
    departByMinutes < (before?.to ?? 0) && 'calls away while the text still has them elsewhere',
    !isOpen && 'leads to a shut door',
    alarm.fireAtMinutes < 420 && 'rings before seven',
    travelMinutes > 200 && 'is hours away',
    !isWayUnknown &&
      !body.endsWith(` min from ${plan.stops[at - 1].name}.`) &&
      `doesn’t say from where: ${body}`,
  ].filter((fault) => fault !== false);
}

const OWN_PLAN = `10 to 12 June 2027
Day 1
13:00 Lunch at Luigi
20:30 Dinner at Casa Nova
Day 2
9:00 Guided tour with Ana
Day 3
Anna’s garden`;

test.each([
  ['three days', '10 to 12 June 2027'],
  ['a week with children in winter', 'with 2 children, 3 to 9 December 2027'],
  ['a plan of their own', OWN_PLAN],
])('in every city of the guide, %s ring as their text says', (_, wish) => {
  const faults: string[] = [];
  let count = 0;
  for (const { city } of allCities()) {
    const trip = plannedTrip(`${city}, ${wish}`);
    for (const day of trip.dayItineraries.values()) {
      const plan = buildOfflineDayPlan(trip, day.day_index!)!;
      // From midnight where the day starts, so that no alarm of the day has passed yet.
      const now = zonedTimeToEpoch(plan.date, 0, plan.stops[0].timezone)!;
      const alarms = buildDayAlarmsForPlan({ ...plan, now });
      const { entries } = (day as unknown as PlannedDay).content;
      for (const [i, entry] of entries.entries()) {
        // Only a stop with a time can be compared; faultsOf relies on `from` being set.
        if (!entry.stop || entry.from === null) continue;
        count++;
        const isOwn = ({ kind, stopKey }: DayAlarm) =>
          kind === 'depart' && stopKey === entry.stop.stop_key;
        for (const fault of faultsOf(entry, entries[i - 1], alarms.find(isOwn), plan))
          faults.push(`${city}, day ${day.day_index}, ${entry.stop.name}: ${fault}`);
      }
    }
  }
  expect(faults).toEqual([]);
  // Without any timed visits the list of faults would be empty too, and the test would pass
  // without having compared anything.
  expect(count).toBeGreaterThan(100);
});

test('on a road trip the alarm says that one drives, from the hotel to the next town', () => {
  const trip = plannedTrip('Road trip: 2 days in Porto, then 3 days in Lisbon, from 7 June 2027');
  // Two days in Porto come first, so day 3 is the one that goes on to Lisbon.
  const plan = buildOfflineDayPlan(trip, 3)!;
  const now = zonedTimeToEpoch(plan.date, 0, plan.stops[0].timezone)!;
  const [first] = buildDayAlarmsForPlan({ ...plan, now });
  const { title, body } = alarmNotice(plan, first, dayAlarmTexts.t);
  expect([title, body]).toEqual([
    'Leave by 09:30',
    'Drive to Lisbon — about 180 min from Infante Sagres.',
  ]);
});

test('from every city of the guide, the first alarm of a journey leads from the hotel to its station', () => {
  const cities = allCities();
  const led = cities.map((from, i) => {
    // Pairs each city with the seventh after it, starting over at the end of the list: of 20
    // cities, index 15 would go to index 2.
    const to = cities[(i + 7) % cities.length];
    const trip = plannedTrip(
      `2 days in ${from.city}, then 2 days in ${to.city}, from 7 to 10 June 2027`,
    );
    const plan = buildOfflineDayPlan(trip, 3)!;
    const now = zonedTimeToEpoch(plan.date, 0, from.timezone)!;
    const [first] = buildDayAlarmsForPlan({ ...plan, now });
    const [bed, station] = plan.stops;
    const [hotel, hub] = [bed, station].map((stop) => placeById(stop.id!)?.type);
    // The first alarm has to belong to the second stop of the day and ring by 09:15, which is
    // minute 555.
    const isLedThere = first.stopKey === station.stopKey && first.fireAtMinutes <= 555;
    // The last hub of the day is where the journey ends, so its clock has to be that of the other
    // city, while the first alarm keeps the clock of the city left behind.
    const arrival = plan.stops.findLast(({ role }) => role === 'hub')!;
    return [from.city, hotel, hub !== 'hotel' && isLedThere, first.timezone, arrival.timezone];
  });
  expect(led).toEqual(
    cities.map(({ city, timezone }, i) => {
      const to = cities[(i + 7) % cities.length];
      return [city, 'hotel', true, timezone, to.timezone];
    }),
  );
});
