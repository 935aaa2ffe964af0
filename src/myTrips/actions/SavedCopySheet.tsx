import { useEffect, useEffectEvent } from 'react';

import { useOfflineMode } from '@/saving/useOfflineMode';
import { useAuth } from '@/core/session/useAuth';
import type { TripListItem } from '@/records/trip';

/** Offers to save the trip on the phone, or shows what is saved. Each opening needs another `key`. */
export function SavedCopySheet({ trip }: { trip: TripListItem }) {
  const { user } = useAuth();
  const { toggle, sheet } = useOfflineMode(
    { id: trip.id, type: 'user_trip', userId: user?.id },
    {
      name: trip.name,
      dayCount: trip.no_of_days,
      to_date: trip.to_date,
      country_codes: trip.country_codes,
      serverUpdatedAt: trip.updated_at,
    },
  );
  const open = useEffectEvent(toggle);
  useEffect(() => open(), []);
  return sheet;
}
