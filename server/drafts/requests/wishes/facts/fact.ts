import type { Meal, Place } from '../../../orders/order';
import { isAbout } from '../../../orders/questionTopics';
import { isOpenDay, says, type Token } from '../../../orders/token';
import type { Language } from '../../../orders/wordsOf';
import type { Plan } from '../../../plan';
import { hoursIn, type Clause } from './clauses';

/** What a traveller tells beside their wishes, and what has an hour. */
export interface Fact {
  /**
   * They come, leave for good, or have to be somewhere; somebody joins them, a show begins, or friends marry, a meal
   * has to be over or is booked, and the children have to be in bed; they aren't up before, come back from something else then, or stay somewhere until then. What is about a room, or about others, changes nothing.
   */
  is:
    | 'arrival'
    | 'leaving'
    | 'errand'
    | 'rising'
    | 'table'
    | 'seat'
    | 'back'
    | 'staying'
    | 'away'
    | 'busy'
    | 'guest'
    | 'show'
    | 'party'
    | 'meal'
    | 'bedtime'
    | 'room'
    | 'others';
  /** The day, from 0. */
  on: number;
  /** The hour that was said. */
  said: number;
  /** When they can be in town, have to set out, or sit down. */
  at: number;
  /** They want to see something as soon as they can. */
  isEarly?: boolean;
  /** So many minutes a show lasts, if somebody says it. */
  lasts?: number;
  /** That leaves them more time than they had thought. */
  isMore?: true;
  /** Until when it lasts, if that isn't for the rest of the day. */
  to?: number;
  /** Where they stay or go, or the show is, and whether the guide has it at that hour. */
  place?: Place;
  isThere?: boolean;
  /** They have tickets for it. */
  isBooked?: true;
  /** They have a table for dinner that evening. */
  isSeated?: boolean;
  /** They have dinner after it. */
  isFirst?: boolean;
  /** What it was before that was corrected. */
  before?: Fact;
  /** What they have together with who joins them, or what has to be over. */
  meal?: Meal;
  /** Where they have a table, if nobody knows that house; empty where they are invited. */
  house?: string;
}

/** What a message says as a whole. */
export interface Whole {
  clauses: Clause[];
  text: string;
  language: Language;
  plan: Plan;
  /** What the last message has told. */
  earlier: Fact[];
}

/** It can be of nothing else then. */
export const isOnlyHour = ({ clauses }: Whole): boolean =>
  clauses.flatMap(({ tokens }) => hoursIn(tokens)).length === 1;

/** "We land on Sunday" of a trip that begins on Monday names a day as well. */
const isDated = ({ is }: Token) => is === 'days' || is === 'date' || is === 'beyond';

/** The one day that is named beside an hour, or else in the message; undefined where that is none of the trip. */
export function dayOf({ tokens }: Clause, { clauses }: Whole, usual: number): number | undefined {
  const all = clauses.flatMap((one) => one.tokens);
  const own = [tokens, all].map((some) =>
    some.filter(
      // "Thursday, not Friday"
      (one, at) => (isDated(one) || isOpenDay(one)) && some[at - 1]?.is !== 'not',
    ),
  );
  const named = own.find(({ length }) => length) ?? [];
  if (named.some((one) => isOpenDay(one) || one.is !== 'days')) return undefined;
  const days = [...new Set(named.flatMap(({ value }) => value as number[]))];
  return days.length === 1 ? days[0] : usual;
}

/** "My sister's train gets in at eight": nobody else waits for that. */
export function isOfOthers({ tokens, is }: Clause, { language }: Whole): boolean {
  const named = tokens.filter((one) => one.is === 'they');
  // "They moved our flight to eleven"
  const isOurs = named.some(({ said }) => isAbout(said, 'leaving', language));
  return !says(tokens, 'we') && (is('family') || (named.length > 0 && !isOurs));
}
