import type { FlightStatus } from '../../../../src/records/trip';
import type { GuidePlace } from '../../guide/placeRecord';
import type { Hotel } from '../../guide/places.types';

/** What a text can name of a city's guide. */
export type FoundPlace = Extract<
  GuidePlace,
  { type: 'sight' | 'day_trip' | 'restaurant' | 'hotel' | 'area' }
>;

/** What a traveller wants to do, as they wrote it. */
export interface Step {
  /** The words without their time. */
  text: string;
  /** As it was written. */
  said: string;
  /** Minutes after midnight, when the text says so. */
  from: number | null;
  to: number | null;
  /** What stands beside it in brackets. */
  remark: string;
}

/** A day, or several told in one, of a plan that the traveller already has. */
export interface WrittenDay {
  /** 0 is the first day of the trip. */
  index: number;
  days: number;
  title: string;
  lines: string[];
}

export interface Itinerary {
  /** What stands before the first day. */
  intro: string[];
  days: WrittenDay[];
  length: number;
  fromDate: string | null;
  /** Named in place of a date. */
  month?: number | null;
}

/** A hotel that the traveller has booked or chosen. */
export interface OwnHotel {
  name: string;
  bookingNumber: string | null;
  /** The hotel as the guide has it, if it does: only then is it on the map. */
  known: Hotel | null;
}

/** A stop of the traveller's own: a place of the guide, or a name that nobody can place. */
export interface OwnStop extends Omit<Step, 'text' | 'said'> {
  place: Exclude<FoundPlace, { type: 'hotel' }> | { type: 'own'; name: string };
}

/** What a text says about a day that is no stop: "check in", "land 14:20". */
export interface OwnNote {
  text: string;
  /** Minutes after midnight, when the text says so. */
  from: number | null;
  /** When the stop begins that is written before it: "Lunch" between ten and three stays there. */
  behind?: number;
}

/** What the traveller has planned for a day. Without stops the planner fills it. */
export interface OwnDay {
  title: string;
  stops: OwnStop[];
  notes: OwnNote[];
  hotel: OwnHotel | null;
  /** When the traveller is there, and when the way home begins. */
  arrivesAt: number | null;
  leavesAt: number | null;
}

/** A way by plane that the traveller has booked, however often they change on it. */
export interface OwnFlight {
  /** When it lands there, or leaves for home. */
  date: string;
  goesHome: boolean;
  /** "TP 1352", "LH 2081, LH 1752" */
  number: string | null;
  /** Null while nobody has told its hours. */
  status: FlightStatus | null;
}
