import type { DayItinerary } from '../../../src/records/trip';
import { kilometres } from '../guide/distance';
import { currencyFor, inCurrency, type AnyCurrency } from '../guide/money';
import { allCities, placeById } from '../guide/places';

/** Dollars for one traveller, by the guide's price levels: a ticket, a meal, a night in a shared room. */
export const PRICES: Record<string, { part: Part; dollars: number[] }> = {
  sight: { part: 'activity', dollars: [0, 8, 18, 35, 80] },
  day_trip: { part: 'activity', dollars: [10, 20, 35, 60, 120] },
  restaurant: { part: 'restaurant', dollars: [10, 15, 30, 55, 110] },
  hotel: { part: 'hotel', dollars: [30, 45, 80, 140, 270] },
};
const PARTS = ['hotel', 'transportation', 'activity', 'restaurant'] as const;
type Part = (typeof PARTS)[number];

/** How many share an ordinary room. */
export const SHARE_ROOM = 2;

/** Short ways, coffee and small meals of a day. */
const EVERY_DAY = { transportation: 6, restaurant: 14 };
/** By train or bus to another town. */
const DOLLARS_PER_KM = 0.15;
/** Fuel and tolls, which those in the car share. */
const DRIVEN_KM = 0.25;
const SEATS = 4;
const OTHER_TOWN_KM = 50;

/** What a day's cost depends on. */
export type CostedDay = Pick<
  DayItinerary,
  'location_to_start' | 'location_for_sleep' | 'transportation_mode'
> & {
  destinations?: { id?: string | number | null }[] | null;
};

const placeOf = (place: DayItinerary['location_for_sleep']) =>
  place && typeof place === 'object' && place.latitude && place.longitude
    ? { lat: Number(place.latitude), lng: Number(place.longitude) }
    : null;

function journeyOf(
  { location_to_start, location_for_sleep, transportation_mode: mode }: CostedDay,
  travelers: number,
): number {
  const [from, to] = [location_to_start, location_for_sleep].map(placeOf);
  const km = from && to ? kilometres(from, to) : 0;
  const cars = Math.ceil(travelers / SEATS);
  const price = mode === 'car' ? (DRIVEN_KM * cars) / travelers : DOLLARS_PER_KM;
  return km > OTHER_TOWN_KM ? km * price : 0;
}

/** A hotel that the traveller chose is known by its name only. */
function chosenHotel({ location_for_sleep: bed }: CostedDay) {
  const at = placeOf(bed);
  const name = bed && typeof bed === 'object' ? bed.name : null;
  const hotels = at && name ? allCities().flatMap(({ stays }) => stays) : [];
  return hotels.find((hotel) => hotel.name === name && kilometres(hotel, at!) < 1);
}

function dollarsOf(day: CostedDay, travelers: number): Record<Part, number> {
  const cost = { hotel: 0, activity: 0, ...EVERY_DAY };
  cost.transportation += journeyOf(day, travelers);
  for (const id of new Set(day.destinations?.map((stop) => Number(stop.id)))) {
    const found = placeById(id);
    if (!found || !('price' in found.place)) continue;
    const { part, dollars } = PRICES[found.type];
    cost[part] += dollars[found.place.price] ?? 0;
  }
  cost.hotel ||= PRICES.hotel.dollars[chosenHotel(day)?.price ?? -1] ?? 0;
  // Nobody shares the room of a single traveller.
  if (travelers === 1) cost.hotel *= SHARE_ROOM;
  return cost;
}

/** A rough idea of what a planned trip costs, without the way there. */
export const tripCost = (days: CostedDay[], wanted: string, travelers = SHARE_ROOM) =>
  costIn(currencyFor(wanted), days, travelers);

export function costIn<Currency extends AnyCurrency>(
  currency: Currency,
  days: CostedDay[],
  travelers: number,
) {
  // In round sums: more would promise more than a guess can keep.
  const step = 10 ** Math.round(Math.log10(inCurrency(5, currency)));
  const each = days.map((day) => dollarsOf(day, travelers));
  const parts = PARTS.map((part) => {
    const dollars = each.reduce((sum, day) => sum + day[part], 0);
    const cost = inCurrency(dollars, currency);
    const [low, high] = [0.9, 1.25].map((share) => Math.round((cost * share) / step) * step);
    return { part, low, high };
  });
  const sum = (end: 'low' | 'high') => parts.reduce((all, part) => all + part[end], 0);
  return {
    currency,
    per_person_low: sum('low'),
    per_person_high: sum('high'),
    total_low: sum('low') * travelers,
    total_high: sum('high') * travelers,
    breakdown: Object.fromEntries(
      parts
        .filter(({ high }) => high > 0)
        .map(({ part, low, high }) => [part, { low: low * travelers, high: high * travelers }]),
    ),
  };
}
