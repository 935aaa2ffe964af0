import type { DayItinerary } from '../../src/records/trip';
import { placeById } from '../planner/guide/places';
import rates from './exchangeRates.json';

/** Dollars for one traveller, by the guide's price levels: a ticket, a meal, a night in a shared room. */
const dollars: Record<string, number[]> = {
  sight: [0, 8, 18, 35, 80],
  day_trip: [10, 20, 35, 60, 120],
  restaurant: [10, 15, 30, 55, 110],
  hotel: [30, 45, 80, 140, 270],
};
/** Ways, coffee and what else a day takes. */
const ALONGSIDE = 20;

/** To two figures: more would promise more than a guess can keep. */
const roughly = (value: number) => Number(value.toPrecision(2));

/** A rough idea of what a planned trip costs each traveller, without the way there. */
export function tripCost(days: DayItinerary[], wanted: string) {
  const currency = wanted in rates ? (wanted as keyof typeof rates) : 'USD';
  const costs = days.map(({ destinations }) => {
    const ids = (destinations ?? []).map(({ id }) => Number(id));
    const places = [...new Set(ids)].map(placeById);
    const each = places.map((found) =>
      found && 'price' in found.place ? (dollars[found.type]?.[found.place.price] ?? 0) : 0,
    );
    return each.reduce((sum, cost) => sum + cost, ALONGSIDE);
  });
  const total = costs.reduce((sum, cost) => sum + cost, 0) * rates[currency];
  return {
    currency,
    per_person_low: roughly(total * 0.9),
    per_person_high: roughly(total * 1.25),
  };
}
