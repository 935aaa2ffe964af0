import { apiFetchJSON } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';
import { getCurrentLocale } from '@/core/texts/texts';
import type { FeaturedTrip } from '@/records/trip';
import { getCachedFeaturedTrips } from '@/trips/copies/caches/featuredTripsCache';

type Answer = FeaturedTrip[] | { featured_trips?: FeaturedTrip[]; trips?: FeaturedTrip[] } | null;

async function featuredTrips(): Promise<FeaturedTrip[]> {
  const locale = getCurrentLocale();
  const kept = await getCachedFeaturedTrips(locale);
  if (kept?.length) return kept;
  const answer = await apiFetchJSON<Answer>(apiPath`/api/featured_trips?locale=${locale}`);
  return Array.isArray(answer) ? answer : (answer?.featured_trips ?? answer?.trips ?? []);
}

/** The token that opens the first featured trip, or null when there is none at the moment. */
export const featuredTripToken = (): Promise<string | null> =>
  featuredTrips().then(
    ([first]) => first?.preference?.share_token ?? null,
    () => null,
  );
