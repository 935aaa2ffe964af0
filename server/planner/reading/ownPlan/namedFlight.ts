import { clocksIn } from '../../../../src/wording/clocks';
import { addDays, daysFromTo } from '../../guide/calendar';
import { allCities } from '../../guide/places';
import { plainText } from '../../words/plainText';
import { readDates } from '../readDates';
import { hoursBetween } from '../readHours';
import { townsNamedIn } from '../readPlaces';
import type { FlownTrip } from './readFlights';

export const flightNumber = /(?<![\p{L}\d])(?:[A-Z]{2}|[A-Z]\d|\d[A-Z]) ?\d{2,4}(?![\p{L}\d])/u;
const longestStay = 30;
const usualStay = 3;

/** "LIS" */
const airportCity = (code: string) =>
  allCities().find((city) => city.airports.some(({ iata }) => iata === code))?.city;

/** Where a flight goes of which little more than its number, a town and a date is told. */
export function namedFlight(lines: string[], today: string): FlownTrip | null {
  if (!lines.some((line) => flightNumber.test(line))) return null;
  const reference = addDays(today, -14);
  const dated = lines.flatMap((line) => {
    const { fromDate: date, rest } = readDates(plainText(line), today, reference);
    return date ? [{ date, clocks: clocksIn(rest).map(({ minutes }) => minutes) }] : [];
  });
  const dates = dated.map(({ date }) => date);
  const clocksOn = (date: string | undefined) =>
    dated.find((each) => each.date === date && each.clocks.length > 1)?.clocks;
  const [fromDate, ...later] = [...new Set(dates)].filter((date) => date >= reference).sort();
  if (!fromDate) return null;
  const text = lines.join('\n').replace(/\b[A-Z]{3}\b/g, (code) => airportCity(code) ?? code);
  const towns = townsNamedIn(text);
  const [first, ...others] = towns.filter((town, at) => towns.indexOf(town) === at);
  // The first town is where they live, unless the flight names only where it goes.
  const town = others[0] ?? first;
  if (!town) return null;
  const back = later.filter((date) => daysFromTo(fromDate, date) < longestStay).at(-1);
  const hours = hoursBetween(clocksOn(fromDate)?.at(-1) ?? null, clocksOn(back)?.[0] ?? null);
  const days = back ? daysFromTo(fromDate, back) + 1 : usualStay;
  return { fromDate, towns: Array.from({ length: days }, () => town), hours };
}
