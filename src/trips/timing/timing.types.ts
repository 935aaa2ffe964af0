import type { OpenHours, ParsedOpenHours, WeekHours } from '@/records/destination';
import type { PlannedVisit, TripKind, TripStop } from '@/records/trip';

/** All minutes are counted from midnight of the day where the stop is, on the clock of the place. */

/** An instant, and the zone whose clock people read then. */
export interface Moment {
  /** Epoch milliseconds. */
  at: number;
  timezone: string;
}

/** A day as a place has it. */
export interface PlaceDay {
  /** "YYYY-MM-DD" */
  date: string;
  timezone: string;
}

/** The hours that hold on one date. They read like a plain week, so resolving them again changes nothing. */
export interface ResolvedOpenHours extends OpenHours {
  hours: WeekHours;
  is_24_7: boolean;
  has_hours: boolean;
  raw: string;
  layer: 'regular' | 'season' | 'observation';
  season: { from: string; to: string } | null;
  confirmed: boolean;
}

export type ReservationKind = 'lightning_lane' | 'dining' | 'show' | 'virtual_queue' | 'other';

/** When somebody is expected. There is a start, a window, or both. */
export interface ReservedTime {
  kind: ReservationKind;
  startMinutes?: number;
  windowStart?: number;
  windowEnd?: number;
}

export interface StopReservation extends ReservedTime {
  /** The start, or else the start of the window. */
  anchorMinutes: number;
  passType?: string;
  park?: string;
  confirmationNumber?: string;
}

/** A stop as whoever times a day reads it. */
export interface PlanStop {
  /** Null for a place that the traveller added. */
  id: number | null;
  stopKey: string;
  name: string;
  latitude: number;
  longitude: number;
  parsedOpenHours: ParsedOpenHours | ResolvedOpenHours | null;
  reservation?: ReservedTime;
  /** When the day's plan has the traveller there. */
  planned?: PlannedVisit;
  /** Where one only changes, eats, or sleeps. */
  role?: 'hub' | 'table' | 'night';
}

/** A stop of a day. Whoever flies over the date line has another date there. */
export interface DayStop extends PlanStop, PlaceDay {}

/** One day of a saved trip, ready to be timed without a network. */
export interface OfflineDayPlan {
  tripId: number;
  tripType: TripKind;
  tripName: string;
  /** From 1, however the trip numbers its days. */
  dayIndex: number;
  dayId: number;
  /** "YYYY-MM-DD" where the day starts. */
  date: string;
  transportMode: string;
  /** Where the day starts comes first. */
  stops: DayStop[];
  /** From each stop to the next. Null where one of them isn't on the map. */
  legDurationsSeconds: (number | null)[];
  /** When whoever came by ship has to be aboard again, on the clock of the ship. */
  aboardBy?: Moment;
  stopsByKey: Map<string, TripStop>;
}
