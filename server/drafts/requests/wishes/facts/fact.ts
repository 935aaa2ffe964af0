import type { Meal, Place } from '../../../orders/order';
import { isAbout } from '../../../orders/questionTopics';
import { isOpenDay, says } from '../../../orders/token';
import type { Language } from '../../../orders/wordsOf';
import type { Plan } from '../../../plan';
import type { Clause } from './clauses';

/** What a traveller tells beside their wishes, and what has an hour. */
export interface Fact {
  /**
   * They come, leave for good, or have to be somewhere; somebody joins them, a show begins, or friends marry, and the
   * children have to be in bed.
   */
  is: 'arrival' | 'leaving' | 'errand' | 'guest' | 'show' | 'party' | 'bedtime' | 'room';
  /** The day, from 0. */
  on: number;
  /** The hour that was said. */
  said: number;
  /** When they can be in town, have to set out, or sit down. */
  at: number;
  /** Until when it lasts, if that isn't for the rest of the day. */
  to?: number;
  /** Where the show is, and whether the guide has it at that hour. */
  place?: Place;
  isThere?: boolean;
  /** They have dinner after it. */
  isFirst?: boolean;
  /** What they have together with who joins them. */
  meal?: Meal;
}

/** What a message says as a whole. */
export interface Whole {
  clauses: Clause[];
  language: Language;
  plan: Plan;
}

/** The one day that is named beside an hour, or else in the message; undefined where that is none of the trip. */
export function dayOf({ tokens }: Clause, { clauses }: Whole, usual: number): number | undefined {
  const all = clauses.flatMap((one) => one.tokens);
  const own = [tokens, all].map((some) =>
    some.filter((one) => one.is === 'days' || isOpenDay(one)),
  );
  const named = own.find(({ length }) => length) ?? [];
  if (named.some((one) => isOpenDay(one) || one.is === 'beyond')) return undefined;
  const days = [...new Set(named.flatMap(({ value }) => value as number[]))];
  return days.length === 1 ? days[0] : usual;
}

/** "My sister's train gets in at eight": nobody else waits for that. */
export const isOfOthers = ({ tokens }: Clause, { language }: Whole): boolean =>
  !says(tokens, 'we') &&
  tokens.some(({ is, said }) => is === 'they' && !isAbout(said, 'leaving', language));
