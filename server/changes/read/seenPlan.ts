import type { Meal, Place } from '../order';

/** What reading a request needs to know of a trip. */
export interface SeenPlan {
  /** "2027-05-03" */
  today: string;
  days: SeenDay[];
  /** What stood there and has gone since, on which day, the last first: "put the museum back". */
  gone?: { stop: SeenStop; day: number }[];
  /** The days that the last message was about: "the night before" is the one before them. */
  latelyOn?: number[] | null;
  /** The day that the message is a note on. */
  noteOn?: number[];
}

export interface SeenDay {
  date: string | null;
  town: string | null;
  /** In their order, without beds and stations. */
  stops: SeenStop[];
  meals: { meal: Meal; at: number | null }[];
}

export interface SeenStop extends Place {
  /** What one can call it, such as "castle". */
  kinds: string[];
  at: number | null;
}

const AFTERNOON = 16 * 60;
/** The meal that one has at a restaurant. */
export const mealOf = ({ at }: SeenStop): Meal => ((at ?? 0) < AFTERNOON ? 'lunch' : 'dinner');

export const stopsOn = ({ days }: SeenPlan, on: number[] | null) =>
  days.flatMap(({ stops }, day) =>
    !on || on.includes(day) ? stops.map((stop) => ({ stop, day })) : [],
  );
