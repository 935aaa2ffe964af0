import type { PriceTracking } from './priceTracking';

export type RunStepState = 'pending' | 'running' | 'done' | 'failed' | 'skipped';
export type RunStepName = 'plan' | 'flights' | 'hotels' | 'trackings';

/** What was looked for, so that travellers can see whether it is theirs. */
export interface TrackingCriteria {
  flight?: {
    origin?: string | null;
    destination?: string | null;
    depart_date?: string | null;
    return_date?: string | null;
    one_way?: boolean;
    adults?: number | null;
    children_ages?: number[] | null;
  } | null;
  stays?: { city?: string | null }[] | null;
  hotel_party?: { adults?: number | null; children_ages?: number[] | null } | null;
  /** They are no hotels: homes of friends, say. */
  pinned_stays?: boolean;
}

interface RunFacts {
  /** "queued", "planning" and "searching" while it runs, "completed" or "failed" at its end. */
  status?: string;
  /** Nobody knows where the traveller leaves from. */
  needs_input?: boolean;
  origin?: string | null;
  search_criteria?: TrackingCriteria | null;
}

/** How the trackings of a trip were last set up, as the trip tells it. */
export interface TrackingSetup extends RunFacts {
  run_id?: number | null;
}

export interface FoundFlight {
  validatingAirlineCodes?: string[] | null;
  itineraries?: {
    stops?: number;
    departure?: { iataCode?: string };
    arrival?: { iataCode?: string };
  }[];
  price?: { grandTotal?: number | string | null; currency?: string };
}

export interface FoundHotel {
  hotelId: string;
  name: string;
  rating?: number | null;
  price?: { total?: number | string | null; currency?: string };
}

/** The backend at work for a trip: it plans it where there is none yet, and tracks its prices. */
export interface TripConciergeRun extends RunFacts {
  id: number;
  tracking_limit_reached?: boolean;
  steps?: Partial<Record<RunStepName, { state?: RunStepState; note?: string | null }>>;
  error_message?: string | null;
  user_trip_preference_id?: number | null;
  trip?: { name?: string | null; region?: string | null; no_of_days?: number | null } | null;
  from_date?: string | null;
  to_date?: string | null;
  flight_results?: FoundFlight[] | null;
  hotel_results?: FoundHotel[] | null;
  trackings?: (Pick<PriceTracking, 'id' | 'kind'> & Record<string, unknown>)[] | null;
}

export interface TrackingMatchChange {
  /** "updated", "added", "retired", "failed", or another word for what has stayed. */
  action: string;
  label?: string;
  /** Of a failure: "tracking_limit", "no_hotels", or another word. */
  reason?: string;
}

export interface TrackingMatchResult {
  summary?: Partial<Record<'kept' | 'updated' | 'added' | 'retired' | 'failed', unknown>>;
  changes?: TrackingMatchChange[] | null;
}

/** How far the trackings of a trip are brought in line with it. */
export interface TrackingMatch {
  /** "idle", "queued", "running", "done" or "failed". */
  status: string;
  result?: TrackingMatchResult;
}
