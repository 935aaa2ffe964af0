import { useEffect, useState } from 'react';

import { network } from '@/platform/network';
import { fetchCurrentTrip } from '@/trips/open/fetchCurrentTrip';

import type { Overview } from '../overview.types';

/**
 * When the trip last changed, as the backend says. A trip that is shown from its copy knows only its
 * own time, so the backend is asked beside it.
 */
export function useServerUpdate({ trip, tripType, offline }: Overview): string | null | undefined {
  const [answer, setAnswer] = useState<string | null>();
  const { id, user_id: userId, share_token: shareToken } = trip;
  useEffect(() => {
    if (!offline) return;
    let current = true;
    const ask = async () => {
      const { updated_at } = await fetchCurrentTrip({ id, type: tripType, userId, shareToken });
      if (current) setAnswer(updated_at);
    };
    const stop = network.onChange(({ connected }) => {
      if (connected)
        ask().catch((error) => console.warn('[TripMenu] No word of changes to the trip:', error));
    });
    return () => {
      current = false;
      stop();
    };
  }, [offline, id, tripType, userId, shareToken]);
  return offline ? answer : trip.updated_at;
}
