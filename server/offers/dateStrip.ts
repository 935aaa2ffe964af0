import type { DatePriceEntry, DatePrices } from '../../src/records/flightOffer';
import type { Call } from '../core/backend';
import { stateOf } from '../core/stateOf';
import { addDays } from '../planner/guide/calendar';

const DAYS = 7;
const BEFORE = 3;

/** The days around one that is searched for. None is over. */
export function daysAround(date: string, today: string): string[] {
  const wanted = addDays(date, -BEFORE);
  const first = wanted < today ? today : wanted;
  return Array.from({ length: DAYS }, (_, i) => addDays(first, i));
}

/** Prices that somebody has asked for are known from then on; the others take a moment. */
const pricedOf = stateOf(() => new Set<string>());

const SOON_KNOWN = 1;

export function soonKnown(call: Call, date: string, entries: DatePriceEntry[]): DatePrices {
  const priced = pricedOf(call.get('backend'));
  const { pathname, search } = new URL(call.req.url);
  const question = `${entries[0].date} ${pathname}${search}`;
  const complete = priced.has(question);
  priced.add(question);
  const asked = entries.findIndex((entry) => entry.date === date);
  const dates = entries.map((entry, i): DatePriceEntry => {
    const isKnown = complete || Math.abs(i - asked) <= SOON_KNOWN;
    return isKnown ? entry : { date: entry.date, search: entry.search, status: 'pending' };
  });
  return { dates, complete };
}
