/*
 * Works out cruise sailings from the routes in routes.json and answers a search with the cheapest
 * 80 at most. A search first narrows the routes by nights and region, then lays out the sail dates
 * of the ship each line has on a route, and turns every date into a record with ports, cabin
 * prices and links. Sailings aren't stored but derived again on each call.
 */
import { CRUISE_LINES, type CruiseLineKey } from '../../../src/records/cruiseLines';
import {
  CABIN_CATEGORIES,
  type CabinCategory,
  type CruiseSailing,
} from '../../../src/records/cruiseSailing';
import { hashText, randomFrom } from '../../invented/random';
import { addDays, daysFromTo } from '../../planner/guide/calendar';
import { amountIn } from '../amount';
import { price } from '../price';
import routes from './routes.json';

export interface CruiseSearch {
  /** The days on which one may set sail. */
  from: string;
  to: string;
  leastNights: number;
  mostNights: number;
  /** Codes of regions; none for all. */
  regions: string[];
}

type Route = (typeof routes)[number];

/** Dollars for a night in the cheapest cabin. */
const NIGHT: Record<CruiseLineKey, number> = {
  royal_caribbean: 110,
  celebrity: 140,
  carnival: 75,
  ncl: 95,
  holland_america: 115,
  princess: 105,
};
const CABINS: Record<CabinCategory, number> = {
  interior: 1,
  outside: 1.22,
  balcony: 1.55,
  suite: 2.9,
};
const SOLD_OUT = 0.1;
const MOST = 80;
/** Some ship sets sail on this day, and again when it is back. */
const FIRST_DAY = '2026-01-01';

/**
 * Compares only month and day, as "MM-DD" text. A season over New Year has a first day later than
 * its last: from 11-15 to 03-31, both 12-20 and 02-10 are in season.
 */
function isInSeason({ season: [first, last] }: Route, date: string): boolean {
  const day = date.slice(5);
  return first <= last ? first <= day && day <= last : first <= day || day <= last;
}

function sailDates(route: Route, ship: string, { from, to }: CruiseSearch): string[] {
  const { nights } = route;
  // The hash shifts each ship's rhythm. With 7 nights, a shift of 3 and a search from 2026-01-15,
  // since is 14 - 3 = 11, which is 4 days into a cruise, so the next sailing is 3 days on,
  // 2026-01-18. The outer remainder below makes a wait of 7 days 0.
  const since = daysFromTo(FIRST_DAY, from) - (hashText(ship) % nights);
  const first = addDays(from, (nights - (since % nights)) % nights);
  const count = Math.floor(daysFromTo(first, to) / nights) + 1;
  return Array.from({ length: Math.max(0, count) }, (_, i) => addDays(first, i * nights)).filter(
    (date) => isInSeason(route, date),
  );
}

function portsOf({ port, nights, calls }: Route) {
  // Later entries win in a Map, so the home port holds the first and last day whatever the calls
  // say.
  const names = new Map<number, string>([
    ...Object.entries(calls).map(([day, name]): [number, string] => [Number(day), name]),
    [1, port],
    [nights + 1, port],
  ]);
  return Array.from({ length: nights + 1 }, (_, i) => ({
    day: i + 1,
    name: names.get(i + 1) ?? 'At sea',
  }));
}

function sailingOf(
  route: Route,
  line: CruiseLineKey,
  ship: string,
  date: string,
  day: string,
  wanted: string | null | undefined,
): CruiseSailing {
  const sailing = `${ship.toLowerCase().replace(/ /g, '-')}-${date}`;
  const dollars = NIGHT[line] * route.share * route.nights;
  const lowest = price({ id: ship, dollars }, date, day);
  // Seeded by sailing and cabin, without the day of asking or the currency, so neither of these
  // changes what is sold out.
  const isLeft = (cabin: CabinCategory) => randomFrom(`${sailing} ${cabin}`)() > SOLD_OUT;
  const whole = (amount: number) => Math.round(amountIn(amount, wanted).total);
  const cabins = CABIN_CATEGORIES.map((cabin): [CabinCategory, number | null] => [
    cabin,
    isLeft(cabin) ? whole(lowest * CABINS[cabin]) : null,
  ]);
  // Drops the nulls of sold-out cabins. The lowest price can thus be that of a dearer category,
  // and it is null when no cabin is left.
  const prices = cabins.flatMap(([, amount]) => amount ?? []);
  const site = `https://www.${CRUISE_LINES[line].host}`;
  return {
    sailing_id: `${line}:${sailing}`,
    cruise_line: line,
    ship_name: ship,
    itinerary_name: route.name,
    sail_date: date,
    nights: route.nights,
    departure_port_name: route.port,
    ports: portsOf(route),
    cabin_prices: Object.fromEntries(cabins),
    lowest_price: prices.length ? Math.min(...prices) : null,
    currency: amountIn(0, wanted).currency,
    taxes_included: true,
    booking_url: `${site}/book/${sailing}`,
    product_url: `${site}/cruises/${sailing}`,
  };
}

/** Cruises that one could still book on a day, at the prices of that day, the cheapest first. */
export function sailings(
  search: CruiseSearch,
  day: string,
  currency: string | null | undefined,
): CruiseSailing[] {
  const { leastNights, mostNights, regions } = search;
  // A search from today or earlier begins tomorrow, so nothing that sails today is offered.
  const from = search.from > day ? search.from : addDays(day, 1);
  return routes
    .filter(({ nights }) => nights >= leastNights && nights <= mostNights)
    .filter(({ code }) => !regions.length || regions.includes(code))
    .flatMap((route) =>
      Object.entries(route.ships).flatMap(([line, ship]) =>
        sailDates(route, ship, { ...search, from }).map((date) =>
          sailingOf(route, line as CruiseLineKey, ship, date, day, currency),
        ),
      ),
    )
    .sort((a, b) => (a.lowest_price ?? Infinity) - (b.lowest_price ?? Infinity))
    .slice(0, MOST);
}
