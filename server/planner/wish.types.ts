import type { OwnDay } from './ownPlan/ownPlan.types';
import type { CityRecord, PlainTown } from './places.types';

/** What a traveller likes, whatever the place. */
export interface Taste {
  /** Focus tags, from the words and from the chosen ones. */
  interests: string[];
  /** Focus tags that the traveller would rather do without. */
  avoided: string[];
  /** 1 thrifty, 2 in between, 3 generous. */
  budget: 1 | 2 | 3;
  pace: 'relaxed' | 'normal' | 'full';
  /** Somebody can't walk far or climb. */
  gentle: boolean;
  /** Ids of sights and trips out of town that the request names. */
  named: number[];
  adults: number;
  kids: number;
}

export type WishedPlace =
  | { type: 'city'; city: CityRecord }
  | { type: 'town'; town: PlainTown }
  | { type: 'country'; code: string }
  | { type: 'region'; cities: CityRecord[]; name: string };

/** A request as it was understood. */
export interface Wish {
  places: WishedPlace[];
  days: number;
  /** The days of each place, where the traveller named them. */
  stays: number[] | null;
  /** The traveller named the number of days, or dates that give it. */
  daysNamed: boolean;
  /** A weekend of which the date is open. */
  weekend: boolean;
  fromDate: string | null;
  /** 1 to 12; null when neither dates nor a month were named. */
  month: number | null;
  taste: Taste;
  /** Set when the planner chose the place itself. */
  placeReason?: 'near_you' | 'fits_wish';
  /** What the traveller has planned already, for each day of the trip. */
  own?: OwnDay[];
}

/** One stay of a trip. */
export interface Leg {
  place: { type: 'city'; city: CityRecord } | { type: 'town'; town: PlainTown };
  days: number;
}
