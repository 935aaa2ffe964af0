/*
 * Prices a flight search once for each day of the date strip by running the whole search again
 * with shifted dates.
 */
import type { DatePriceEntry } from '../../../src/records/flightOffer';
import { addDays, daysFromTo } from '../../planner/guide/calendar';
import { daysAround } from '../dateStrip';
import { type FlightSearch, flightOffers } from './flightSearch';

/** The cheapest price of the same search on the days around it, the stay's length kept. */
export function datePrices(search: FlightSearch, today: string, now: number): DatePriceEntry[] {
  const { date, back } = search;
  return daysAround(date, today).map((day) => {
    // Shifts the way back by as many days as the way out: for 10 to 15 June, the entry of 8 June
    // returns on 13 June. One way stays null.
    const end = back && addDays(back, daysFromTo(date, day));
    const offers = flightOffers({ ...search, date: day, back: end }, now);
    const about = { date: day, search: { start_date: day, end_date: end ?? '' } };
    if (!offers.length) return { ...about, status: 'none' };
    const price = Math.min(...offers.map(({ price: { total } }) => total));
    return { ...about, status: 'ready', price, currency: offers[0].price.currency };
  });
}
