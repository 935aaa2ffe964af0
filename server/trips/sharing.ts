import type { TripSharing } from '../../src/records/trip';
import type { StoredTrip } from './trips';

export function sharingOf({ shareToken, record }: StoredTrip): TripSharing {
  const address = shareToken && `/public-trip/${shareToken}`;
  return {
    is_public: !!shareToken,
    share_token: shareToken,
    shareable_url: address,
    social_share_url: address,
    likes_count: record.likes_count ?? 0,
    views_count: record.views_count ?? 0,
    liked_by_current_user: false,
  };
}
