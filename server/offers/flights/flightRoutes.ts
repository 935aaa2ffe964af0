/*
 * Serves flight searches, the price strip around a date and the airport for a position. The search
 * and the strip read their criteria through the same function, which refuses bad input with a 422,
 * so both judge a query alike and the code behind them gets at least one airport at each end and
 * dates in order.
 */
import { Hono } from 'hono';
import type { Call, ServerEnv } from '../../core/backend';
import { wordsFor } from '../../core/caller';
import { Refusal } from '../../core/refusal';
import { say } from '../../planner/words/said';
import { isDate } from '../../core/dates';
import { soonKnown } from '../dateStrip';
import { localDate } from '../localTime';
import { positionOf, wholeNumbers } from '../readQuery';
import { airportsNear, airportsOf } from './airports';
import { datePrices } from './datePrices';
import { type FlightSearch, flightOffers, isTooNear } from './flightSearch';

/** Flights that don't exist, between airports that do. Criteria come with each call, and none is kept. */
export const flightRoutes = new Hono<ServerEnv>();

/** What is asked for, and today's date where the journey begins. */
function readSearch(call: Call): { search: FlightSearch; today: string; now: number } {
  const asked = call.req.query();
  const now = call.get('backend').now();
  const airports = (end: 'start' | 'end') => {
    const place = asked[`${end}_location`]?.trim() ?? '';
    // A code in the text wins over the picked position, and the position over the name.
    const found = airportsOf(place, positionOf(asked[`${end}_lat`], asked[`${end}_lng`]));
    if (!found.length) throw new Refusal(422, say('flight_place_unknown', { place }));
    return found;
  };
  // The start is read first, so when both places are unknown the refusal names the start.
  const [from, to] = [airports('start'), airports('end')];
  const { start_date: date = '', end_date: end = '', one_way: oneWay } = asked;
  const back = oneWay === 'true' || !end ? null : end;
  // The day is that of the first departure airport, which may already be tomorrow or still
  // yesterday for the server.
  const today = localDate(now, from[0].timeZone);
  // ISO dates sort as text, so plain comparison works once isDate has passed them. Returning on
  // the day of departure is allowed.
  if (!isDate(date) || date < today || (back !== null && (!isDate(back) || back < date))) {
    throw new Refusal(422, say('flight_wrong_dates'));
  }
  // Missing, zero, negative or unreadable numbers of adults count as 1, and "2.7" becomes 2.
  const search: FlightSearch = {
    from,
    to,
    date,
    back,
    adults: Math.max(1, Math.floor(Number(asked.adults)) || 1),
    children: wholeNumbers(asked.children_ages),
    cabin: asked.cabin_class ?? '',
    currency: call.get('account')?.user.preferred_currency,
  };
  if (isTooNear(search)) throw new Refusal(422, say('flight_too_near'));
  return { search, today, now };
}

flightRoutes.get('/flights/nearest_airport', (call) => {
  const position = positionOf(call.req.query('latitude'), call.req.query('longitude'));
  // Takes the airport with the widest reach around the position, not the closest one. A missing
  // position and a place without airports both end in the 404.
  const airport = position && airportsNear(position)[0];
  if (!airport) throw new Refusal(404, 'No airport near here');
  const { code, city, name } = airport;
  return call.json({ airport_code: code, city_name: wordsFor(call).place(city), name });
});

flightRoutes.get('/flights/search', (call) => {
  const { search, now } = readSearch(call);
  return call.json({ flights: flightOffers(search, now) });
});

flightRoutes.get('/flights/date_prices', (call) => {
  const { search, today, now } = readSearch(call);
  // All days are priced on each call; soonKnown then holds back those far from the wanted date the
  // first time a question is asked.
  return call.json(soonKnown(call, search.date, datePrices(search, today, now)));
});
