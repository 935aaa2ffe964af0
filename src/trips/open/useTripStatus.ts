import { useEffect, useEffectEvent } from 'react';

import { followTripStatus, type TripStatusListener, type TripStatusQuestion } from './tripStatus';

/** Follows the status of a trip for as long as the screen lives and `question` is no null. */
export function useTripStatus(
  question: TripStatusQuestion | null,
  { pace, ...listener }: Omit<TripStatusListener, 'atOnce'>,
): void {
  const onStatus = useEffectEvent(listener.onStatus);
  const onError = useEffectEvent((error: unknown) => listener.onError?.(error));
  const { tripId = null, copyId = null } = question ?? {};
  useEffect(() => {
    if (tripId === null) return;
    return followTripStatus(
      { tripId, copyId },
      { pace, onStatus: (status) => onStatus(status), onError: (error) => onError(error) },
    );
  }, [tripId, copyId, pace]);
}
