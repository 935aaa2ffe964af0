import { apiFetchJSON, apiSend } from '@/core/client/apiFetch';
import { repeatable } from '@/core/client/repeatable';
import type { AgencyPackage, FeedRecommendation } from '@/records/agencyPackage';

const RECOMMENDED = '/api/mobile/package_recommendations';
const PREFERENCES = '/api/mobile/user_preferences';

/** Tours that would suit a trip. */
export async function fetchPackageRecommendations(tripId: number): Promise<AgencyPackage[]> {
  const { packages } = await apiFetchJSON<{ packages?: AgencyPackage[] | null }>(
    `${RECOMMENDED}?user_trip_preference_id=${tripId}`,
  );
  return packages ?? [];
}

export const dismissRecommendation = (packageId: number, tripId: number): Promise<void> =>
  apiSend(
    `${RECOMMENDED}/dismiss`,
    repeatable('POST', { package_id: packageId, user_trip_preference_id: tripId }),
  );

/** Tours that were picked for the traveller; none when they don't want any. */
export async function fetchPickedTours(): Promise<FeedRecommendation[]> {
  const feed = await apiFetchJSON<{
    enabled?: boolean;
    recommendations?: FeedRecommendation[] | null;
  } | null>(`${RECOMMENDED}/feed`);
  return feed?.enabled === false ? [] : (feed?.recommendations ?? []);
}

export const dismissPickedTour = (id: number): Promise<void> =>
  apiSend(`${RECOMMENDED}/dismiss`, repeatable('POST', { id }));

/** Whether tours are recommended to the traveller. */
export async function fetchRecommendationsEnabled(): Promise<boolean> {
  const { user } = await apiFetchJSON<{
    user?: { package_recommendations_enabled?: boolean | null } | null;
  }>(PREFERENCES);
  return user?.package_recommendations_enabled !== false;
}

export const setRecommendationsEnabled = (enabled: boolean): Promise<void> =>
  apiSend(PREFERENCES, repeatable('PATCH', { user: { package_recommendations_enabled: enabled } }));
