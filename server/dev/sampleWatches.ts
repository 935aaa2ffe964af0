/*
 * Stores three watched prices for an owner, all begun thirty days before the backend's present: a
 * Rome hotel and two London to Rome flights. One flight has fixed days, and the other is the
 * candidate whose price fell furthest over those thirty days, as findPrice tells it.
 */
import type { Backend } from '../core/backend';
import { citiesOf } from '../offers/hotels/citiesOf';
import { addDays } from '../planner/guide/calendar';
import { findPrice } from '../tracking/findPrice';
import { watchesOf } from '../tracking/watches';
import type { Watched, WatchedFlight } from '../tracking/watched';

const DAY = 86_400_000;
const WATCHED_FOR = 30 * DAY;

/** Prices that somebody has watched for a month. Two of them are of one route, to compare. */
export function sampleWatches(backend: Backend, owner: number, today: string): void {
  const party = { adults: 2, children_ages: [] };
  // The return is counted from the departure, so the length of the trip stays the same whichever
  // day it starts.
  const toRome = (days: number, nights: number): WatchedFlight => ({
    kind: 'flight',
    ...{ origin: 'London', destination: 'Rome', one_way: false, ...party },
    depart_date: addDays(today, days),
    return_date: addDays(today, days + nights),
    cabin_class: 'ECONOMY',
    flight_numbers: [],
  });
  // Uses the first city found for Rome and its first stay; without either, the function throws
  // here or just below.
  const [hotel] = citiesOf('Rome', null)[0]!.stays;
  const stay: Watched = {
    kind: 'hotel',
    hotel_id: String(hotel!.id),
    hotel_name: hotel!.name,
    ...{ destination: 'Rome', rooms: 1, room_name: '', board: '', ...party },
    checkin: addDays(today, 45),
    checkout: addDays(today, 49),
  };
  const now = backend.now();
  const since = now - WATCHED_FOR;
  const currency = 'EUR';
  const priceAt = (watched: Watched, instant: number) => {
    const found = findPrice(watched, instant, currency);
    return 'price' in found ? found.price : Infinity;
  };
  // Today's price as a part of the first one: 300 then and 240 now give 0.8, so the smallest share
  // is the deepest fall.
  const share = (watched: Watched) => priceAt(watched, now) / priceAt(watched, since);
  // Whoever opens the sample wants to see what a good day to buy looks like.
  const [fallen] = Array.from({ length: 12 }, (_, i) => toRome(70 + 3 * i, 12))
    .map((watched) => ({ watched, share: share(watched) }))
    .sort((a, b) => a.share - b.share);
  // Twelve candidates three days apart leave on days 70 to 103, clear of the flight on day 45.
  for (const watched of [stay, toRome(45, 12), fallen!.watched])
    watchesOf(backend).add({ owner, tripId: null, since, currency, watched });
}
