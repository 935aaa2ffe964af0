import { addDays, daysFromTo } from '../calendar';
import { allCities } from '../places';
import { plainText } from '../plainText';
import { readDates } from '../readDates';
import { townsNamedIn } from '../readPlaces';

const flightNumber = /(?<![\p{L}\d])(?:[A-Z]{2}|[A-Z]\d|\d[A-Z]) ?\d{2,4}(?![\p{L}\d])/u;
const longestStay = 30;
const usualStay = 3;

/** "LIS" */
const airportCity = (code: string) =>
  allCities().find((city) => city.airports.some(({ iata }) => iata === code))?.city;

/** Where a flight goes that somebody has booked, and from when to when. Null: the text is about none. */
export function readFlights(lines: string[], today: string) {
  if (!lines.some((line) => flightNumber.test(line))) return null;
  const reference = addDays(today, -14);
  const dates = lines.flatMap((line) => readDates(plainText(line), reference).fromDate ?? []);
  const [fromDate, ...later] = [...new Set(dates)].filter((date) => date >= reference).sort();
  if (!fromDate) return null;
  const text = lines.join('\n').replace(/\b[A-Z]{3}\b/g, (code) => airportCity(code) ?? code);
  const towns = townsNamedIn(text);
  const [first, ...others] = towns.filter((town, at) => towns.indexOf(town) === at);
  // The first town is where they live, unless the flight names only where it goes.
  const town = others[0] ?? first;
  if (!town) return null;
  const back = later.filter((date) => daysFromTo(fromDate, date) < longestStay).at(-1);
  return { town, fromDate, days: back ? daysFromTo(fromDate, back) + 1 : usualStay };
}
