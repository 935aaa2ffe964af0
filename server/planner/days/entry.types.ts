import type { PlannedVisit } from '../../../src/records/trip';
import type { DayFrame, Window } from '../guide/openHours';
import type { Diet } from '../words/lexicon';
import type { Said } from '../words/said';
import type { Meal } from './dayTask.types';

/** In minutes after the day's midnight: what belongs to the night lies above 1440. Notes have none. */
interface Hours {
  from: number | null;
  to: number | null;
  /** How long it was to be, where something else has cut it short. */
  wanted?: number;
}

/** What the text of a day needs to know of a stop. */
export interface ToldStop {
  id?: number | string | null;
  stop_kind?: string | null;
  name?: string | null;
  note?: string | null;
  latitude?: number | string | null;
  longitude?: number | string | null;
  visit?: PlannedVisit | null;
}

/** One of the day's stops. Beds and stations have no entry. */
export interface StopEntry<Stop = ToldStop> extends Hours {
  is: 'stop';
  stop: Stop;
  /** What one has at a table. None: a break between meals. */
  meal?: Meal;
  /** What the traveller has written beside it. */
  remark?: string;
  /** In place of the stop's name, where that is ours: "Your appointment". */
  called?: Said;
  /** Of a place out of town: the traveller sleeps in its town, and needs no way there. */
  isInTown?: boolean;
}

/** A meal without a table. */
export interface MealEntry extends Hours {
  is: 'meal';
  meal: Meal;
  /** The traveller has set its hour. */
  isSet?: boolean;
  /** They have said how long it takes. */
  keepsLength?: boolean;
  stop?: undefined;
}

/** What we tell of the day as a whole: the way there, what was left out and why, holidays, diets. */
export interface NoteEntry extends Hours {
  is: 'note';
  said: Said[];
  stop?: undefined;
  meal?: undefined;
}

/** What the traveller has written, which nobody reads but people. */
export interface TextEntry extends Hours {
  is: 'text';
  text: string;
  /** The hour for which it is noted: it stands there among the others, and takes no time. */
  at?: number;
  stop?: undefined;
  meal?: undefined;
}

/** What a day consists of, in its order. The free time between them follows from their hours. */
export type Entry<Stop = ToldStop> = StopEntry<Stop> | MealEntry | NoteEntry | TextEntry;

/** When a day can begin, and when the way home does, where that is known: free time is told between them. */
export interface DayEnds {
  begins?: number | null;
  ends?: number | null;
}

/** When travellers want a day to begin and to end, and the hours that they keep for themselves. */
export interface AskedHours {
  begins?: number;
  ends?: number;
  free?: Window[];
  /** They have called it too much: nothing comes to it unless they name it. */
  isFull?: true;
}

/** What the text of a day depends on beside its entries. */
export interface DayFacts extends DayEnds {
  day: DayFrame;
  /** For a traveller who can't walk far or climb. */
  gentle?: boolean;
  diets?: Diet[];
  byCar?: boolean;
  /** The traveller has a flight that lands on it. */
  isFlownTo?: boolean;
}
