import { usualDegrees } from '../../planner/guide/climate';
import type { AnyPlace, CityRecord } from '../../planner/guide/places.types';

/** What grows and lies there: palms where winters are mild, snow only on mountains out of town. */
export type Land = 'mild' | 'cool' | 'high';

/** In degrees, on the days of the coldest month. */
const MILD_WINTER = 12;

export function landOf(city: CityRecord, found?: AnyPlace): Land {
  const months = Array.from({ length: 12 }, (_, at) => usualDegrees(city, at + 1) ?? 0);
  if (Math.min(...months) >= MILD_WINTER) return 'mild';
  return city.wild || found?.type === 'day_trip' ? 'high' : 'cool';
}
