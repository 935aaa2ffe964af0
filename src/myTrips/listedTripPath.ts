import { hasScreen } from '@/core/ui/hasScreen';
import type { TripListItem } from '@/records/trip';

/** What a trip of the list opens. Null where this version of the app has no screen for it. */
export function listedTripPath(trip: TripListItem): string | null {
  const { id, is_watched, watch_over_me_share_token: token } = trip;
  const path = is_watched && token ? `/watch/${encodeURIComponent(token)}` : `/user-trip/${id}`;
  return hasScreen(path) ? path : null;
}
