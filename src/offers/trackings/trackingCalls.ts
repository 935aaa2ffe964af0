import { type ApiOptions, apiFetchJSON, apiSend } from '@/core/client/apiFetch';
import { postOnce } from '@/core/client/onePress';
import { apiPath } from '@/core/client/path';
import { repeatable } from '@/core/client/repeatable';
import type {
  CruiseTracking,
  FlightTracking,
  HotelTracking,
  PriceTracking,
  TrackingComparisonGroup,
  TrackingListEnvelope,
  TrackingTripContext,
} from '@/records/priceTracking';

import { readTracking, type TrackingAnswer } from './readTracking';

/** What the app says of a tracking. All else comes from the backend. */
type Wish<T extends PriceTracking> = Partial<Omit<T, 'id' | 'kind'>>;
export type NewFlightTracking = { kind: 'flight' } & Wish<FlightTracking>;
export type NewHotelTracking = { kind: 'hotel' } & Wish<HotelTracking>;
export type NewTracking =
  NewFlightTracking | NewHotelTracking | ({ kind: 'cruise' } & Wish<CruiseTracking>);
export type TrackingChange = Wish<FlightTracking> | Wish<HotelTracking> | Wish<CruiseTracking>;

interface ListAnswer extends Partial<Omit<TrackingListEnvelope, 'trackings'>> {
  trackings?: TrackingAnswer[] | null;
  trip_context?: TrackingTripContext | null;
}

interface GroupAnswer extends Omit<TrackingComparisonGroup, 'trackings'> {
  trackings?: TrackingAnswer[];
}

const readGroup = ({ trackings = [], ...group }: GroupAnswer): TrackingComparisonGroup => ({
  ...group,
  trackings: trackings.map((flight) => readTracking(flight) as FlightTracking),
});

const listIn = (answer: ListAnswer | null): PriceTracking[] =>
  (answer?.trackings ?? []).map(readTracking);

async function askForOne(path: string, options?: ApiOptions) {
  const { tracking } = await apiFetchJSON<{ tracking: TrackingAnswer }>(path, options);
  return readTracking(tracking);
}

export async function fetchTrackings() {
  const answer = await apiFetchJSON<ListAnswer | null>('/price_trackings');
  const { used = null, limit = null, tier = null } = answer ?? {};
  return { trackings: listIn(answer), used, limit, tier };
}

/** The prices of the days come along only where a chart needs them. */
export async function fetchTripTrackings(tripId: number, { includeSeries = false } = {}) {
  const path = apiPath`/price_trackings?user_trip_preference_id=${tripId}`;
  const answer = await apiFetchJSON<ListAnswer | null>(
    includeSeries ? `${path}&include_series=1` : path,
  );
  return { trackings: listIn(answer), tripContext: answer?.trip_context ?? null };
}

export const fetchTracking = (id: number): Promise<PriceTracking> =>
  askForOne(apiPath`/price_trackings/${id}`);

export async function createTracking(wish: NewTracking): Promise<PriceTracking> {
  const { tracking } = await postOnce<{ tracking: TrackingAnswer }>('/price_trackings', wish);
  return readTracking(tracking);
}

export const updateTracking = (id: number, change: TrackingChange): Promise<PriceTracking> =>
  askForOne(apiPath`/price_trackings/${id}`, repeatable('PATCH', change));

export const deleteTracking = (id: number): Promise<void> =>
  apiSend(apiPath`/price_trackings/${id}`, { method: 'DELETE' });

/** The flights of each route beside each other. */
export async function askForComparisons(
  tripId?: number | null,
): Promise<TrackingComparisonGroup[]> {
  const query = tripId ? apiPath`?user_trip_preference_id=${tripId}` : '';
  const path = `/price_trackings/comparison${query}`;
  const answer = await apiFetchJSON<{ groups?: GroupAnswer[] | null } | null>(path);
  return (answer?.groups ?? []).map(readGroup);
}

/** The same for lists, which do without: a failure gives none. */
export const fetchTrackingComparisons = (
  tripId?: number | null,
): Promise<TrackingComparisonGroup[]> =>
  askForComparisons(tripId).catch((error: unknown) => {
    console.warn('[priceTrackings] no comparison:', error);
    return [];
  });
