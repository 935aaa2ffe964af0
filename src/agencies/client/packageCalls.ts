import { apiFetchJSON } from '@/core/client/apiFetch';
import { postOnce } from '@/core/client/onePress';
import type { PackageSearchResult } from '@/records/agencyPackage';

import { packageBody, type PackageQuery, packageQueryParams } from './packageQuery';

/** Tours for what the traveller wants: first those that fit, then some that nearly do. */
export function searchPackages(query: PackageQuery): Promise<PackageSearchResult | null> {
  const params = packageQueryParams(query);
  return apiFetchJSON(`/api/mobile/package_search${params && `?${params}`}`);
}

/** Hands the wishes to agencies that know the place, and answers how many of them there are. */
export async function sendTravelRequest(query: PackageQuery): Promise<number> {
  const path = '/api/mobile/travel_requests';
  return (await postOnce<{ sent?: number } | null>(path, packageBody(query)))?.sent ?? 0;
}
