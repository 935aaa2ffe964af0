import { daylight } from './daylight';
import { clockOf } from './openHours';
import type { DayFrame } from './openHours';
import type { CityRecord } from './places.types';

export type Season = 'winter' | 'summer' | 'wet' | 'mild';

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

/** What the month did to the plan, for the first day. */
export function seasonNote(city: CityRecord, day: DayFrame): string | null {
  const season = seasonIn(city, Number(day.monthDay.slice(0, 2)));
  const dark = clockOf(Math.round(daylight(city, day)[1] / 15) * 15);
  if (season === 'winter')
    return `It gets dark at about ${dark}, so open air comes early and the evenings are indoors.`;
  if (season === 'summer')
    return `It stays light until about ${dark}: save the early afternoon for shade and the evening for a walk.`;
  return season === 'wet'
    ? 'Showers are likely at this time of year, so more of the plan has a roof.'
    : null;
}

/** Where the last days of December are like any others. */
const withoutChristmas = ['AE', 'CN', 'EG', 'HK', 'JP', 'KR', 'MA', 'SG', 'TH', 'TR', 'VN'];
const holidays: Record<string, string> = {
  '12-24': 'It is Christmas Eve: many places close in the afternoon, so book your dinner ahead.',
  '12-25':
    'It is Christmas Day: few buses and trains run, and much is closed. Ask before you set out, and book your tables ahead.',
  '12-31': "It is New Year's Eve: many places close early, so book your dinner ahead.",
  '01-01': "It is New Year's Day: many places open late or not at all.",
};

/** What the guide's opening hours can't know. */
export const holidayNote = (city: CityRecord, { date, monthDay }: DayFrame): string | null =>
  date && !withoutChristmas.includes(city.country_code) ? (holidays[monthDay] ?? null) : null;
