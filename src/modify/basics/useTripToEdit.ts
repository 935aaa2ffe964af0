import { useLoaded } from '@/core/client/useLoaded';
import type { Trip } from '@/records/trip';

import { readTripToEdit } from './saveTripBasics';

async function load(id: number, userId: number): Promise<{ trip: Trip | null }> {
  const data = await readTripToEdit({ id, userId });
  return { trip: data?.preference ?? null };
}

/** One of the traveller's own trips, as the backend has it now. Another one needs another screen. */
export function useTripToEdit(id: number, userId: number | undefined) {
  const { data, error, change, retry } = useLoaded(userId ? () => load(id, userId) : null, [
    id,
    userId,
  ]);
  return {
    trip: data?.trip,
    failure: error,
    isLoading: !data && !error,
    update: (trip: Trip) => change(() => ({ trip })),
    retry,
  };
}
