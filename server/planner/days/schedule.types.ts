import type { Position } from '../guide/distance';
import type { Window } from '../guide/openHours';

/** A meal at the hours at which people sit down to it. */
export interface Sitting {
  meal: 'lunch' | 'dinner';
  windows: Window[];
  usual: number;
}

/** Something to fit into a day. Without a position it happens wherever the traveller is then. */
export interface DayItem<T = unknown> {
  what: T;
  at: Position | null;
  minutes: number;
  /** So much of it is enough, where a place closes or the day ends. */
  least?: number;
  /** When one can be there. */
  windows: Window[];
  /** When it may begin; the same twice is an hour that stays. */
  begins?: Readonly<Window>;
  best?: 'morning' | 'midday' | 'afternoon' | 'evening' | 'any';
  /** The usual time for it, as a meal has one. */
  usual?: number;
  /** When it began on the day as it was, and what each minute away from that costs. */
  was?: number;
  weight?: number;
  /** All with the same number come in the order in which they are given. */
  line?: number;
  /** It stays on the day though it is closed when its turn comes, or too late for its hour. */
  isCertain?: boolean;
  /** The way out of town to it, and back, in place of the one that the map tells. */
  way?: number | null;
  /** Of a place to eat that `isCertain`: what can be had there. */
  sittings?: Sitting[];
  /** Which of them it was so far; after the order is found, which it is. */
  meal?: Sitting['meal'] | null;
  /** It came after this one so far (null: before all others), and does again where that costs little. */
  after?: T | null;
  /** What the traveller wrote about it. */
  remark?: string;
  /** They wrote the time, too. */
  isWritten?: boolean;
}

export interface TimedItem<T> extends DayItem<T> {
  from: number;
  to: number;
}

export interface DayFit<T> {
  items: TimedItem<T>[];
  cost: number;
}

export interface DayLimits {
  start: number;
  end: number;
  hotel?: Position;
  /** In minutes; longer ones between two visits are worth a longer way. */
  longestWait?: number;
  /** When the day began that is changed here: it stays much as it was. Without it the day is new. */
  began?: number;
}

export type DayBounds = DayLimits & { hotel: Position };

/** An item as it comes after others. */
export interface Visit {
  /** Of its item. */
  index: number;
  from: number;
  to: number;
  cost: number;
  /** By how many minutes it misses its last opening. */
  late: number;
  /** Where the traveller is afterwards: the index of an item, or their number for the hotel. */
  spot: number;
  meal: Sitting['meal'] | null;
  /** What has been eaten by then. */
  eaten: string;
  before: Visit | null;
  /** The same at a time that suits it less. */
  or: Visit | null;
}

/** Items in an order, told by the last of them. */
export interface Found {
  last: Visit | null;
  cost: number;
}
