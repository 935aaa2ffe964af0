import { apiFetchJSON } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';
import { repeatable } from '@/core/client/repeatable';
import type { TripStop } from '@/records/trip';
import type { TripAddress } from '@/records/tripAddress';
import { recentTrips } from '@/trips/open/recentTrips';

/** A stop that the maker of a trip recommends to all who see it. */
export type Recommendation = Required<Pick<TripStop, 'creator_recommended' | 'creator_note'>>;

/** Where the stop stands: its row in a day that the traveller may change. */
export interface RecommendedRow {
  trip?: TripAddress;
  dayId: number;
  row: number;
}

/** Answers what is stored now, and every page that shows the stop takes it over. */
export async function recommend(
  { trip, dayId, row }: RecommendedRow,
  wanted: Recommendation,
): Promise<Recommendation> {
  const answer = await apiFetchJSON<Partial<Recommendation> | null>(
    apiPath`/user_day_itineraries/${dayId}/destinations/${row}/recommendation`,
    repeatable('PATCH', wanted),
  );
  const stored = {
    creator_recommended: answer?.creator_recommended ?? wanted.creator_recommended,
    creator_note: answer?.creator_note ?? wanted.creator_note,
  };
  const put = (stop: TripStop) =>
    stop.trip_day_destination_id === row ? { ...stop, ...stored } : stop;
  if (trip)
    recentTrips.change(trip, {
      settle: (days) =>
        days
          .filter(({ id }) => id === dayId)
          .map((day) => ({ ...day, destinations: day.destinations?.map(put) })),
    });
  return stored;
}
