import type { ImportAnswer } from '@/core/client/tripApiService';

/** Answers the trip that the backend makes of what the traveller has from elsewhere. */
export async function startImport(begin: () => Promise<ImportAnswer>): Promise<number> {
  const { trip_id, trip } = await begin();
  const id = trip_id ?? trip?.trip_id;
  if (!id) throw new TypeError('The import names no trip');
  return id;
}
