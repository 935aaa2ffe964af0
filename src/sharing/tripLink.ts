import { getApiUrl } from '@/core/client/env';
import { apiPath } from '@/core/client/path';
import { webAddress } from '@/core/ui/links';
import type { TripSharing } from '@/records/trip';

/** Opens the trip for whoever gets it. Null for one that is private: it may keep an old link. */
export function tripLinkOf({ is_public, shareable_url, share_token }: TripSharing): string | null {
  if (is_public === false) return null;
  const address = shareable_url && webAddress(shareable_url);
  return address || (share_token ? getApiUrl(apiPath`/public_trips/${share_token}`) : null);
}
