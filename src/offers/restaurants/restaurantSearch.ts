import { apiFetchJSON } from '@/core/client/apiFetch';
import { LAST_KNOWN_MAX_AGE_MS } from '@/core/location/position';
import type { LocaleCode } from '@/core/texts/locales';
import { growingList } from '@/core/tools/growingList';
import { location as phoneLocation } from '@/platform/location/location';
import type { DayItinerary } from '@/records/trip';
import { isNear, mapPositionOf, type Position } from '@/trips/facts/position';
import { isOwnPlace } from '@/trips/facts/stopKey';

import { offersOfDays } from '../dayOffers';
import { type FoundRestaurant, restaurantDetails } from './restaurantDetails';

const FIRST_RADIUS_KM = 3.5;
const LAST_RADIUS_KM = 50;

export interface RestaurantQuestion {
  /** The name of the day's last stop, or of its town. */
  location: string;
  stops: Position[];
  locale: LocaleCode;
}

export function restaurantQuestion(
  { destinations }: DayItinerary,
  locale: LocaleCode,
): RestaurantQuestion {
  const all = destinations ?? [];
  // Whoever adds one of them wants to go on looking at the others.
  const planned = all.filter((stop) => !isOwnPlace(stop) && !stop.client_key);
  const stops = planned.length ? planned : all;
  const last = stops.at(-1);
  return {
    location: last?.en_name || last?.city || last?.name || '',
    stops: stops.flatMap((stop) => mapPositionOf(stop) ?? []),
    locale,
  };
}

const mean = (values: number[]) => values.reduce((sum, value) => sum + value, 0) / values.length;

/** Round the traveller who is there already, else between the stops. */
export function searchCentre(stops: Position[], traveller: Position | null): Position | null {
  if (!stops.length) return null;
  if (traveller && isNear(traveller, stops)) return traveller;
  return {
    latitude: mean(stops.map(({ latitude }) => latitude)),
    longitude: mean(stops.map(({ longitude }) => longitude)),
  };
}

/** Restaurants near the stops of a day, then from further and further away. */
export function restaurantsFor({ location, stops, locale }: RestaurantQuestion) {
  const list = growingList<FoundRestaurant, number>(async (next, known) => {
    const radius = next ?? FIRST_RADIUS_KM;
    const traveller = await phoneLocation.lastKnown(LAST_KNOWN_MAX_AGE_MS).catch(() => null);
    const centre = searchCentre(stops, traveller);
    const query = new URLSearchParams({
      location,
      ...(centre && { latitude: String(centre.latitude), longitude: String(centre.longitude) }),
      radius: String(radius),
      locale,
    });
    const answer = await apiFetchJSON<{ restaurants?: FoundRestaurant[] } | null>(
      `/restaurants/search?${query}`,
    );
    const ids = new Set(known.map((one) => one.location_id));
    const items = (answer?.restaurants ?? []).filter(
      (one) => !ids.has(one.location_id) && ids.add(one.location_id),
    );
    const isLast = !items.length || radius >= LAST_RADIUS_KM;
    return { items, next: isLast ? null : Math.min(2 * radius, LAST_RADIUS_KM) };
  });
  return { ...list, ...restaurantDetails(list, locale) };
}

export const dayRestaurants = offersOfDays<ReturnType<typeof restaurantsFor>>();
