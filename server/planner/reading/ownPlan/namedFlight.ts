/*
 * Makes a short trip out of a text that holds a flight number, a date and a town, and gives null
 * where one of the three is wanting. Dates and their clocks are gathered line by line; the
 * earliest date still in range starts the trip and a later one may end it. The town comes from the
 * numbered flights, or else from the towns the text names, and is repeated once for each day.
 */
import { clocksIn } from '../../../../src/wording/clocks';
import { addDays, daysFromTo } from '../../guide/calendar';
import { allCities } from '../../guide/places';
import { plainText } from '../../words/plainText';
import { readDates } from '../readDates';
import { spokenHours } from '../spokenHours';
import { hoursBetween } from '../readHours';
import { readLength } from '../readLength';
import { townsNamedIn } from '../readPlaces';
import { beforeReturn, flightLines, sentenceEnd } from './flightLines';
import { flightNumbersIn } from './flightNumbers';
import type { FlownTrip } from './readFlights';

const longestStay = 30;
const usualStay = 3;

/** "LIS" */
const airportCity = (code: string) =>
  allCities().find((city) => city.airports.some(({ iata }) => iata === code))?.city;

/** "5 days in Rome. We fly on …" */
const lengthIn = (sentence: string): number | null =>
  !flightNumbersIn(sentence).length && townsNamedIn(sentence).length > 0
    ? readLength(plainText(sentence))
    : null;

/** Where a flight goes of which little more than its number, a town and a date is told. */
export function namedFlight(lines: string[], today: string): FlownTrip | null {
  if (!lines.some((line) => flightNumbersIn(line).length)) return null;
  // Dates up to two weeks back still count, so a trip that has just begun keeps its first day.
  const reference = addDays(today, -14);
  const dated = lines.flatMap(beforeReturn).flatMap((line) => {
    const { fromDate: date, rest } = readDates(plainText(line), today, reference);
    return date
      ? [{ date, clocks: clocksIn(spokenHours(rest)).map(({ minutes }) => minutes) }]
      : [];
  });
  const dates = dated.map(({ date }) => date);
  // A date with a lone clock is passed over, as that may be a departure or a landing. Of "18:30 -
  // 21:20" on the first day the last one is the landing.
  const clocksOn = (date: string | undefined) =>
    dated.find((each) => each.date === date && each.clocks.length > 1)?.clocks;
  const [fromDate, ...later] = [...new Set(dates)].filter((date) => date >= reference).sort();
  if (!fromDate) return null;
  // Codes become names of cities, so that "LIS" is found as a town; unknown ones stay as they are.
  const text = lines.join('\n').replace(/\b[A-Z]{3}\b/g, (code) => airportCity(code) ?? code);
  const towns = townsNamedIn(text);
  const [first, ...others] = towns.filter((town, at) => towns.indexOf(town) === at);
  const ways = flightLines(lines, reference).filter(({ numbers }) => numbers.length > 0);
  const goal = ways.find(({ ports }) => ports.length > 1)?.ports.at(-1);
  // The first town is where they live, unless the flight names only where it goes.
  const town = goal ?? others[0] ?? first;
  if (!town) return null;
  const back = later.filter((date) => daysFromTo(fromDate, date) < longestStay).at(-1);
  const hours = hoursBetween(clocksOn(fromDate)?.at(-1) ?? null, clocksOn(back)?.[0] ?? null);
  const wished = lines.flatMap((line) => line.split(sentenceEnd)).map(lengthIn);
  // Both ends count: 3 May to 7 May makes 5 days.
  const days = back ? daysFromTo(fromDate, back) + 1 : (wished.find(Boolean) ?? usualStay);
  return { fromDate, towns: Array.from({ length: days }, () => town), hours };
}
