import { refusal } from '@/core/client/apiError';
import { apiFetch, apiFetchJSON } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';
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

const sending = (method: string, body: object) => ({ method, body: JSON.stringify(body) });

/** For answers whose body says nothing, or isn't there. */
async function tell(path: string, body: object, method = 'PATCH'): Promise<void> {
  const answer = await apiFetch(path, sending(method, body));
  if (!answer.ok) throw refusal(answer, await answer.json().catch(() => null));
}

/** Sets or clears the star of a stop, in its day and so on the posters. */
export const recommendStop = (
  dayId: number,
  stopId: number,
  creator_recommended: boolean,
): Promise<void> =>
  tell(apiPath`/user_day_itineraries/${dayId}/destinations/${stopId}/recommendation`, {
    creator_recommended,
  });

export function posterCalls(scope: PosterScope) {
  const own = apiBaseForImageable(scope);
  const base = isUdiScope(scope) ? own : apiPath`/users/${scope.userId}` + own;
  return {
    style: () => apiFetchJSON<TripSummaryStylePreview>(`${base}/trip_summary_style_preview`),
    defaults: () => apiFetchJSON<TripSummaryDefaults>(`${base}/trip_summary_defaults`),
    status: () => apiFetchJSON<TripSummaryStatus>(`${base}/trip_summary_status`),
    make: (variant: TripSummaryVariant, overrides: TripSummaryOverrides) =>
      apiFetchJSON<TripSummaryStatus | null>(
        `${base}/generate_trip_summary_images`,
        sending('POST', { variant, overrides }),
      ),
    save: (variant: TripSummaryVariant, overrides: TripSummaryOverrides) =>
      tell(`${base}/trip_summary_overrides`, { variant, overrides }),
    checkSignature: (signature: string) =>
      tell(`${base}/validate_trip_summary_signature`, { signature }, 'POST'),
  };
}
export type PosterCalls = ReturnType<typeof posterCalls>;
