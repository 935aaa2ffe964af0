import type { FlightItinerary, FlightOffer } from '../../../src/records/flightOffer';
import { amountIn } from '../amount';
import { localDate, localTime } from '../localTime';
import { price } from '../price';
import { type Airport, airportsNear } from './airports';
import { type Journey, journeysOn } from './journeys';
import { waysBetween } from './routes';

export interface FlightSearch {
  /** The largest first. */
  from: Airport[];
  to: Airport[];
  date: string;
  /** Null for one way. */
  back: string | null;
  adults: number;
  /** Ages. */
  children: number[];
  cabin: string;
  currency: string | null | undefined;
}

const HOUR = 3_600_000;
/** Before it leaves, nothing is sold any more; nor a way back sooner after one has arrived. */
const AHEAD = 2 * HOUR;
/** Cities have up to four airports. */
const MOST_PAIRS = 3;
const CABINS: Record<string, number> = { premium_economy: 1.7, business: 3.4, first: 5.5 };

type Pair = [Airport, Airport];

const pairsOf = (from: Airport[], to: Airport[]) =>
  from.flatMap((a) => to.map((b): Pair => [a, b]));

const changesBetween = ([from, to]: Pair) => waysBetween(from, to)[0]?.length ?? Infinity;

/** Who asks for an airport that has no flight there gets those of its neighbours. */
function pairsFor({ from, to }: FlightSearch): Pair[] {
  const served = (pairs: Pair[]) =>
    pairs
      .filter((pair) => changesBetween(pair) < Infinity)
      .sort((a, b) => changesBetween(a) - changesBetween(b))
      .slice(0, MOST_PAIRS);
  const exact = served(pairsOf(from, to));
  if (exact.length) return exact;
  return served(pairsOf(airportsNear(...from), airportsNear(...to)));
}

export const isTooNear = (search: FlightSearch) => !pairsFor(search).length;

/** "PT7H30M", "P1DT2H" */
function isoDuration(length: number): string {
  const minutes = Math.round(length / 60_000);
  const [days, hours] = [Math.floor(minutes / 1440), Math.floor(minutes / 60) % 24];
  const time = `${hours ? `${hours}H` : ''}${minutes % 60 ? `${minutes % 60}M` : ''}`;
  return `P${days ? `${days}D` : ''}${time && `T${time}`}`;
}

const itineraryOf = ({ legs, leaves, arrives }: Journey): FlightItinerary => ({
  duration: isoDuration(arrives - leaves),
  segments: legs.map(({ flight: { airline, number, from, to }, leaves, arrives }) => ({
    carrierCode: airline,
    number,
    departure: { iataCode: from.code, at: localTime(leaves, from.timeZone) },
    arrival: { iataCode: to.code, at: localTime(arrives, to.timeZone) },
    duration: isoDuration(arrives - leaves),
  })),
});

/** There and back with the same airline, where it flies both ways. */
function backFor(out: Journey, i: number, ways: Journey[]): Journey | undefined {
  const later = ways.filter(({ leaves }) => leaves >= out.arrives + AHEAD);
  const airline = ({ legs }: Journey) => legs[0].flight.airline;
  const own = later.filter((way) => airline(way) === airline(out));
  const choice = own.length ? own : later;
  return choice[i % choice.length];
}

/** What is on sale for a search at a moment. The same question always has the same answer. */
export function flightOffers(search: FlightSearch, now: number): FlightOffer[] {
  const { date, back, adults, children } = search;
  const seats = adults + children.reduce((sum, age) => sum + (age < 12 ? 0.8 : 1), 0);
  const journeys = pairsFor(search).flatMap(([from, to]) => {
    const ways = back === null ? [] : journeysOn(to, from, back);
    return journeysOn(from, to, date)
      .filter(({ leaves }) => leaves >= now + AHEAD)
      .flatMap((out, i) => {
        if (back === null) return [[out]];
        const home = backFor(out, i, ways);
        return home ? [[out, home]] : [];
      });
  });
  return journeys.map((ways, i): FlightOffer => {
    const today = localDate(now, ways[0].legs[0].flight.from.timeZone);
    const dollars = ways.reduce((sum, way, j) => sum + price(way, j ? back! : date, today), 0);
    return {
      id: [date, ...(back ? [back] : []), ...ways.map(({ id }) => id)].join('_'),
      source: i % 3 === 1 ? 'PARTNER' : 'DUFFEL',
      price: amountIn(dollars * seats * (CABINS[search.cabin.toLowerCase()] ?? 1), search.currency),
      itineraries: ways.map(itineraryOf),
      validatingAirlineCodes: [ways[0].legs[0].flight.airline],
    };
  });
}
