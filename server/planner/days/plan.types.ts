import type { OwnFlight } from '../reading/ownPlan/ownPlan.types';
import type { DayItinerary, Place, RoutePoint, Trip, TripStop } from '../../../src/records/trip';

/** A stop before it has a row in a stored day. `id` is the destination's own, the same in every trip. */
export type PlannedStop = Omit<TripStop, 'trip_day_destination_id' | 'trip_day_destination_ids'> & {
  /** When it opens on its day, "09:30". */
  first_opening_time?: string;
};

/** Where the traveller sleeps after a day. */
export type PlannedStay = {
  kind: 'hotel' | 'area';
  name: string;
  located: boolean;
  source?: 'suggested' | 'document' | 'booking';
  confirmation_number?: string;
  /** The night for which it is booked, wherever the trip moves. */
  booked_on?: string | null;
  alternatives?: string[];
  /** The same on all nights of a stay. */
  place_key: string;
  /** The stop of the day that is the stay: its last one. */
  stop_key?: string;
};

export type PlannedDay = Omit<
  DayItinerary,
  'id' | 'destinations' | 'location_to_start' | 'location_for_sleep' | 'stay' | 'updated_at'
> & {
  /** From 1. */
  day_index: number;
  destinations: PlannedStop[];
  location_to_start: Place | null;
  location_for_sleep: Place | null;
  /** Null on the last day of a trip. */
  stay: PlannedStay | null;
  /** The day's point on the road of the trip: what the day is about. */
  route_point: Omit<RoutePoint, 'day_itinerary_id'>;
};

/** A run of days in one city or region. Trips of more than 7 days are written chapter by chapter. */
export interface PlannedChapter {
  title: string;
  region: string;
  map_query_name: string;
  description: string;
  days: PlannedDay[];
}

export interface PlannedTrip {
  facts: Pick<
    Trip,
    | 'name'
    | 'region'
    | 'no_of_days'
    | 'from_date'
    | 'to_date'
    | 'planned_month'
    | 'planned_reason'
    | 'no_of_adults'
    | 'no_of_kids'
    | 'children_ages'
    | 'focus_tags'
    | 'timezone'
    | 'country_codes'
    | 'places_without_guide'
    | 'start_location'
    | 'end_location'
    | 'arrival_from'
    | 'arrival_to'
    | 'departure_from'
    | 'departure_to'
  >;
  /** What it is called in each language. */
  names: Record<string, string>;
  chapters: PlannedChapter[];
  /** The days are those that the traveller had planned already. */
  asWritten: boolean;
  /** What the traveller has booked to fly elsewhere. */
  flights?: OwnFlight[];
}

export type PlanResult =
  | { planned: PlannedTrip }
  | {
      refused: {
        error_code:
          | 'not_travel_content'
          | 'unknown'
          | 'planning_failed'
          | 'place_not_found'
          | 'planning_parse_failed'
          | 'security_threat'
          | 'day_limit_exceeded'
          | 'text_too_long';
        failure_reason: string;
      };
    };
