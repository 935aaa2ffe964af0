/*
 * Gives the requests that a poster desk makes, bound to one trip or one day, and apart from them
 * the one that stars a stop. posterCalls works out the base path once, and each of its requests
 * adds its own ending.
 */
import { apiFetchJSON, apiSend } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';
import { repeatable } from '@/core/client/repeatable';
import type {
  TripSummaryDefaults,
  TripSummaryOverrides,
  TripSummaryStatus,
  TripSummaryStylePreview,
  TripSummaryVariant,
} from '@/records/tripSummary';

import { apiBaseForImageable, isUdiScope, type Imageable } from '../styles/imageable';

/** What a poster shows: a whole trip, or one day of it. */
export interface PosterScope extends Imageable {
  userId: number;
  tripId: number;
}

/** Sets or clears the star of a stop, in its day and so on the posters. */
export const recommendStop = (
  dayId: number,
  stopId: number,
  creator_recommended: boolean,
): Promise<void> =>
  apiSend(
    apiPath`/user_day_itineraries/${dayId}/destinations/${stopId}/recommendation`,
    repeatable('PATCH', { creator_recommended }),
  );

export function posterCalls(scope: PosterScope) {
  const own = apiBaseForImageable(scope);
  // A scope that isUdiScope accepts is asked for at its own path; any other gets the user's path
  // in front.
  const base = isUdiScope(scope) ? own : apiPath`/users/${scope.userId}` + own;
  return {
    style: () => apiFetchJSON<TripSummaryStylePreview>(`${base}/trip_summary_style_preview`),
    defaults: () => apiFetchJSON<TripSummaryDefaults>(`${base}/trip_summary_defaults`),
    status: () => apiFetchJSON<TripSummaryStatus>(`${base}/trip_summary_status`),
    // May answer null: orderPoster then merges in no posters and keeps the quota it has.
    make: (variant: TripSummaryVariant, overrides: TripSummaryOverrides) =>
      apiFetchJSON<TripSummaryStatus | null>(
        `${base}/generate_trip_summary_images`,
        repeatable('POST', { variant, overrides }),
      ),
    // Needs the full set of overrides for the variant, since a save replaces what was written
    // before.
    save: (variant: TripSummaryVariant, overrides: TripSummaryOverrides) =>
      apiSend(`${base}/trip_summary_overrides`, repeatable('PATCH', { variant, overrides })),
    checkSignature: (signature: string) =>
      apiSend(`${base}/validate_trip_summary_signature`, repeatable('POST', { signature })),
  };
}
export type PosterCalls = ReturnType<typeof posterCalls>;
