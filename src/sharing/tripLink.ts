import { getApiUrl } from '@/core/client/env';
import { apiPath } from '@/core/client/path';
import { getCurrentLocale } from '@/core/texts/texts';
import { webAddress } from '@/core/ui/links';
import type { TripSharing } from '@/records/trip';

/** Opens the trip for whoever gets it. Null for one that is private: it may keep an old link. */
export function tripLinkOf({ is_public, shareable_url, share_token }: TripSharing): string | null {
  if (is_public === false) return null;
  const address = shareable_url && webAddress(shareable_url);
  return address || (share_token ? getApiUrl(apiPath`/public_trips/${share_token}`) : null);
}

/** Shows the film of the trip to whoever gets it. The codes of a private one lead nowhere. */
export function filmPageOf(trip: TripSharing): string | null {
  const { is_public, social_share_url, short_token, share_token } = trip;
  if (social_share_url || is_public === false) return social_share_url || null;
  if (short_token) return getApiUrl(apiPath`/${short_token}/social_share`);
  return share_token ? getApiUrl(apiPath`/public_trips/${share_token}/social_share`) : null;
}

/** Friends read the page of a link in the language of whoever sends it. */
export function inOwnLanguage(link: string): string {
  const address = webAddress(link);
  if (!address || getCurrentLocale() === 'en') return link;
  const page = new URL(address);
  page.searchParams.set('locale', getCurrentLocale());
  return page.href;
}
