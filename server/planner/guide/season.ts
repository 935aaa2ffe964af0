import { daylight } from './daylight';
import { clockOf } from './openHours';
import type { DayFrame } from './openHours';
import type { CityRecord } from './places.types';

type Season = 'winter' | 'summer' | 'wet' | 'mild';

const winters = { north: [11, 12, 1, 2], south: [6, 7, 8] };
const summers = { north: [6, 7, 8], south: [12, 1, 2] };

/** What a month means for a walk there; near the equator the rain decides, elsewhere the cold. */
export function seasonIn(city: CityRecord, month: number): Season {
  if (Math.abs(city.lat) < 24) return city.best_months.includes(month) ? 'mild' : 'wet';
  const half = city.lat > 0 ? 'north' : 'south';
  if (winters[half].includes(month)) return 'winter';
  return summers[half].includes(month) ? 'summer' : 'mild';
}

/** Whether people bathe there in this month. */
export function isBathingTime(latitude: number, month: number): boolean {
  const warmth = Math.abs(latitude);
  if (warmth < 24) return true;
  const summer = latitude > 0 ? [6, 7, 8, 9] : [12, 1, 2, 3];
  const longSummer = latitude > 0 ? [5, 10] : [11, 4];
  return summer.includes(month) || (warmth < 36 && longSummer.includes(month));
}

/** When it gets dark, to the quarter of an hour. */
export const nightfall = (city: CityRecord, day: DayFrame) =>
  clockOf(Math.round(daylight(city, day)[1] / 15) * 15);

/** Where the last days of December are like any others. */
const withoutChristmas = ['AE', 'CN', 'EG', 'HK', 'JP', 'KR', 'MA', 'SG', 'TH', 'TR', 'VN'];
const holidays = {
  '12-24': 'christmas_eve',
  '12-25': 'christmas',
  '12-31': 'new_years_eve',
  '01-01': 'new_year',
} as const;

/** A day that the guide's opening hours don't know. */
export const holidayOn = (city: CityRecord, { date, monthDay }: DayFrame) =>
  date && !withoutChristmas.includes(city.country_code)
    ? (holidays[monthDay as keyof typeof holidays] ?? null)
    : null;
