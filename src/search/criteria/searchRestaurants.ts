import { apiFetchJSON } from '@/core/client/apiFetch';
import { given } from '@/core/client/given';
import { repeatable } from '@/core/client/repeatable';
import type { Restaurant } from '@/records/restaurant';
import type { Position } from '@/trips/facts/position';

export interface RestaurantSearch extends Partial<Position> {
  /** The name of a place. Empty where the position alone counts. */
  location: string;
  /** Who asks in words may name a kitchen. */
  cuisine?: string;
}

const PART = { start: '1', count: '20' };

/** Around a position. What only words can say, a kitchen or a place without one, goes another way. */
export async function searchRestaurants(search: RestaurantSearch): Promise<Restaurant[]> {
  const { latitude, longitude, location, cuisine } = search;
  const isInWords = !!cuisine || latitude === undefined || longitude === undefined;
  const answer = await (isInWords
    ? apiFetchJSON<Answer>(
        '/restaurants/search',
        repeatable('POST', given({ location, latitude, longitude, cuisine })),
      )
    : apiFetchJSON<Answer>(
        `/restaurants/search?${new URLSearchParams({
          latitude: String(latitude),
          longitude: String(longitude),
          ...PART,
          ...(location && { location }),
        })}`,
      ));
  return answer?.restaurants ?? [];
}

type Answer = { restaurants?: Restaurant[] } | null;
