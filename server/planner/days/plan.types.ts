import type { OwnFlight } from '../reading/ownPlan/ownPlan.types';
import type { DayItinerary, Place, RoutePoint, Trip, TripStop } from '../../../src/records/trip';
import type { Weekday } from '../guide/places.types';
import type { Value } from '../words/said';
import type { AskedHours, DayEnds, Entry } from './entry.types';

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
  confirmation_number?: string | null;
  alternatives?: string[];
  /** The same on all nights of a stay. */
  place_key: string;
  /** The stop of the day that is the stay: its last one. */
  stop_key?: string;
};

/** What a day consists of, from which its text is written. */
export interface DayContent<Stop> extends DayEnds {
  /** A plain text is the traveller's own, in this and in all other values. */
  name: Value | null;
  summary: Value | null;
  entries: Entry<Stop>[];
  /** On which day of the week a day without a date was planned, if not on any. */
  weekday?: Weekday;
  /** What the traveller has said of its hours: later changes keep to it. */
  asked?: AskedHours;
}

/** What the app gets as texts: they are written for each reader, and kept nowhere. */
export type DayText = 'name' | 'en_name' | 'summary' | 'en_description' | 'details';

export type PlannedDay = Omit<
  DayItinerary,
  | 'id'
  | 'destinations'
  | 'location_to_start'
  | 'location_for_sleep'
  | 'stay'
  | 'updated_at'
  | DayText
> & {
  /** From 1. */
  day_index: number;
  destinations: PlannedStop[];
  content: DayContent<PlannedStop>;
  location_to_start: Place | null;
  location_for_sleep: Place | null;
  /** Null on the last day of a trip. */
  stay: PlannedStay | null;
  /** The day's point on the road of the trip: what the day is about. */
  route_point: Omit<RoutePoint, 'day_itinerary_id'>;
};

/** What a trip is called and what is said of it, from which its texts are written. */
export interface TripContent {
  /** A plain text once the traveller has renamed it. */
  name: Value | null;
  /** Why it goes there, or in this month: a sentence each. */
  reasons: Value[];
  /** Towns whose sights we don't know. */
  withoutGuide: Value[];
  /** Of the record's `trip_sections`, in their order. */
  chapters: { title: Value; description: Value | null }[];
}

/** A run of days in one city or region. Trips of more than 7 days are written chapter by chapter. */
export interface PlannedChapter {
  content: TripContent['chapters'][number];
  region: string;
  map_query_name: string;
  days: PlannedDay[];
}

export interface PlannedTrip {
  facts: Pick<
    Trip,
    | 'region'
    | 'no_of_days'
    | 'from_date'
    | 'to_date'
    | 'planned_month'
    | 'no_of_adults'
    | 'no_of_kids'
    | 'children_ages'
    | 'focus_tags'
    | 'timezone'
    | 'country_codes'
    | 'start_location'
    | 'end_location'
    | 'arrival_from'
    | 'arrival_to'
    | 'departure_from'
    | 'departure_to'
  >;
  content: Omit<TripContent, 'chapters'>;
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
