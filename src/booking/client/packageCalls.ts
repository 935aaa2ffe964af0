import type { Href } from 'expo-router';

import { apiFetchJSON } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';
import type {
  AgencyPackage,
  FeedRecommendation,
  PackageSearchResult,
} from '@/records/agencyPackage';

import { packageBody, type PackageQuery, packageQueryParams } from './packageQuery';

/** Tours for what the traveller wants: first those that fit, then some that nearly do. */
export function searchPackages(query: PackageQuery): Promise<PackageSearchResult | null> {
  const params = packageQueryParams(query);
  return apiFetchJSON(`/api/mobile/package_search${params && `?${params}`}`);
}

/** Hands the wishes to agencies that know the place, and answers how many of them there are. */
export async function sendTravelRequest(query: PackageQuery): Promise<number> {
  const body = JSON.stringify(packageBody(query));
  const path = '/api/mobile/travel_requests';
  const answer = await apiFetchJSON<{ sent?: number } | null>(path, { method: 'POST', body });
  return answer?.sent ?? 0;
}

/** Tours that were picked for the traveller; none when they don't want any. */
export async function fetchPickedTours(): Promise<FeedRecommendation[]> {
  const feed = await apiFetchJSON<{
    enabled?: boolean;
    recommendations?: FeedRecommendation[] | null;
  } | null>('/api/mobile/package_recommendations/feed');
  return feed?.enabled === false ? [] : (feed?.recommendations ?? []);
}

export const dismissPickedTour = (id: number): Promise<unknown> =>
  apiFetchJSON('/api/mobile/package_recommendations/dismiss', {
    method: 'POST',
    body: JSON.stringify({ id }),
  });

/** Makes an agency's plan a trip of the traveller's own, and answers its id. */
export async function saveAgencyPlan(planId: number): Promise<number> {
  const path = apiPath`/api/mobile/agency_plans/${planId}/save`;
  const saved = await apiFetchJSON<{ user_trip_preference_id: number }>(path, { method: 'POST' });
  return saved.user_trip_preference_id;
}

/** A tour in its agency's profile. */
export const packageRoute = ({ id, agency }: AgencyPackage) =>
  ({ pathname: '/agencies/[slug]', params: { slug: agency.slug, package: id } }) as unknown as Href;
