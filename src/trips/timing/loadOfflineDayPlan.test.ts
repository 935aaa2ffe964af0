import { setTimeZone } from '@/core/tools/timeZone.testkit';
import { clock } from '@/platform/clock/clock';

import { tripCache } from '../copies/tripCache';
import { loadDaysAtHand } from './loadOfflineDayPlan';

const TOWNS = {
  Lisbon: { latitude: 38.71, longitude: -9.14, timezone: 'Europe/Lisbon' },
  Tokyo: { latitude: 35.68, longitude: 139.69, timezone: 'Asia/Tokyo' },
};

/** A trip from a date on, with one stop a day or none. */
async function save(
  from_date: string,
  towns: (keyof typeof TOWNS | null)[],
  timezone: string | null = 'Europe/Lisbon',
): Promise<void> {
  const days = towns.map((town, i) => ({
    id: i + 1,
    day_index: i + 1,
    destinations: town ? [{ id: i + 1, name: town, ...TOWNS[town] }] : [],
  }));
  const trip = {
    id: 7,
    type: 'user_trip',
    user_id: 1,
    timezone,
    from_date,
  } as const;
  const details = new Map(
    towns.flatMap((town, i) =>
      town ? [[i + 1, { id: i + 1, timezone: TOWNS[town].timezone }]] : [],
    ),
  );
  await tripCache.saveTrip({ ...trip, no_of_days: days.length, day_itineraries: days }, days, {
    details,
  });
}

test.each([
  ['the clocks go forward', '2027-03-27T23:30Z', '2027-03-27', ['Lisbon', 'Lisbon', 'Lisbon']],
  ['the clocks go back', '2027-10-30T23:30Z', '2027-10-31', ['Lisbon', 'Lisbon', 'Lisbon']],
  ['a free day far from home', '2027-06-07T22:00Z', '2027-06-07', ['Tokyo', null, 'Tokyo']],
] as const)('tomorrow is the next day of the calendar: %s', async (_, now, from, towns) => {
  setTimeZone(towns[0] === 'Tokyo' ? 'Asia/Tokyo' : 'Europe/Lisbon');
  jest.spyOn(clock, 'now').mockReturnValue(Date.parse(now));
  await save(from, [...towns]);
  const [{ today, ahead }] = await loadDaysAtHand(1);
  expect([today?.dayIndex, ahead[0]?.dayIndex]).toEqual(towns[1] ? [1, 2] : [undefined, 3]);
});

test.each(['Europe/Lisbon', null])(
  'on the eve of a trip, its first day is tomorrow also where it is that day already: zone %s',
  async (timezone) => {
    setTimeZone('Asia/Tokyo');
    jest.spyOn(clock, 'now').mockReturnValue(Date.parse('2027-06-06T16:00Z'));
    await save('2027-06-07', ['Lisbon', 'Lisbon'], timezone);
    const [{ today, ahead }] = await loadDaysAtHand(1);
    expect([today, ahead[0]?.dayIndex]).toEqual([null, 1]);
  },
);
