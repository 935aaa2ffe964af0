import { useEffect, useEffectEvent, useState } from 'react';

import { whileCurrent } from '@/core/tools/latest';
import type { DayItinerary } from '@/records/trip';
import { readDay } from '@/trips/open/readDay';

import type { Overview } from '../overview.types';

/** The day with all its stops. Those that the trip came with show until it is there. */
export function useSheetDay({ trip, tripType, offline }: Overview, known: DayItinerary) {
  const [day, setDay] = useState(known.destinations?.length ? known : null);
  const [failed, setFailed] = useState(false);
  const [attempt, setAttempt] = useState(0);
  const read = useEffectEvent(() =>
    readDay(
      { id: trip.id, type: tripType, userId: trip.user_id, shareToken: trip.share_token },
      known.id,
      { trip, offline },
    ),
  );
  useEffect(
    () =>
      whileCurrent((isCurrent) => {
        read()
          .catch(() => null)
          .then((found) => {
            if (!isCurrent()) return;
            if (found) setDay(found);
            else setFailed(true);
          });
      }),
    [known.id, attempt],
  );
  const retry = () => {
    setFailed(false);
    setAttempt(attempt + 1);
  };
  return { day, failed, retry };
}
