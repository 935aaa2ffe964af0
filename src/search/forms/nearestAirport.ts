import { apiFetchJSON } from '@/core/client/apiFetch';
import type { Position } from '@/trips/facts/position';

/** "Paris (CDG)", or null where there is none. */
export async function nearestAirport({ latitude, longitude }: Position): Promise<string | null> {
  const answer = await apiFetchJSON<{
    airport_code?: string;
    city_name?: string;
    name?: string;
  } | null>(`/flights/nearest_airport?latitude=${latitude}&longitude=${longitude}`);
  const code = answer?.airport_code;
  return code ? `${answer.city_name || answer.name || code} (${code})` : null;
}
