import type { TripListItem } from '@/records/trip';

/** What a trip of the list opens. */
export function listedTripPath(trip: TripListItem): string {
  const { id, is_watched, watch_over_me_share_token: token } = trip;
  return is_watched && token ? `/watch/${encodeURIComponent(token)}` : `/user-trip/${id}`;
}
