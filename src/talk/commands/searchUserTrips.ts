import { apiFetchJSON } from '@/core/client/apiFetch';
import { given } from '@/core/client/given';
import type { VoiceTripOption } from '@/records/voiceCommand';

interface TripsFound {
  count: number;
  trips: VoiceTripOption[];
}

/** Speech has a language with a region, such as "en-US"; the backend is told the first part. */
export const spokenLanguage = (tag: string | null | undefined): string | undefined =>
  tag?.split('-')[0] || undefined;

/** Ids come as numbers, and trips are chosen by texts. */
export const tripOptionsOf = (trips: VoiceTripOption[] | null | undefined): VoiceTripOption[] =>
  (trips ?? []).map((trip) => ({ ...trip, id: String(trip.id) }));

/** The traveller's own trips that fit a name; without one, all of them. */
export async function searchUserTrips(
  region: string,
  dayCount?: unknown,
  language?: string,
): Promise<TripsFound> {
  const no_of_days = Number(dayCount) > 0 ? Number(dayCount) : null;
  const query = new URLSearchParams({ region, ...given({ no_of_days, language }) });
  const answer = await apiFetchJSON<Partial<TripsFound>>(`/audio_commands/search_trips?${query}`);
  const trips = tripOptionsOf(answer.trips);
  return { count: answer.count ?? trips.length, trips };
}
