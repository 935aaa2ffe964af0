import { changesTo, isSameDay } from '../draftDays';
import type { DraftRun } from '../draftRun';
import { dayChanges, hoursMoved, sayChanges, sideEffects, warningsOn } from './dayChanges';
import { toldOnce } from './toldOnce';
import type { Plan } from '../plan';
import type { TripWords } from '../../planner/words/tripWords';
import type { StoredDay } from '../../trips/trips';

export interface Answered {
  result: DraftRun['result'];
  /** Numbers of the days that have changed. */
  days: number[];
  reply: string;
}

export const refusal = (refused: string): Answered => ({
  result: { refused },
  days: [],
  reply: refused,
});

/** What has become of a plan. */
export function answered(
  trip: StoredDay[],
  plan: Plan,
  now: Plan,
  toldOf: string[],
  words: TripWords,
  planWords: TripWords,
): Answered {
  const told = toldOnce(toldOf, words);
  const days = now.days.flatMap((day, at) => (isSameDay(plan.days[at]!, day) ? [] : [at + 1]));
  const isMoved = now.fromDate !== plan.fromDate;
  if (!days.length && !isMoved) return refusal(told.join('\n') || words.say('nothing_changed', {}));
  const changed = dayChanges(plan.days, now.days, words, planWords);
  const alsoOn = (day: number) => {
    const [old, after] = [plan.days[day - 1]!, now.days[day - 1]!];
    return [...sideEffects(plan.days, old, after, words), ...hoursMoved(old, after, planWords)];
  };
  const date = now.fromDate && words.date(now.fromDate);
  // What the change says itself, as of a meal without a table, needs no "other hours".
  const saidOf = told.length ? days.filter((day) => changed.some((one) => one.day === day)) : days;
  const moved = isMoved && date ? [words.say('trip_moved', { date })] : [];
  return {
    days,
    reply: [...moved, sayChanges(changed, saidOf, words, alsoOn, told), ...told]
      .filter(Boolean)
      .join('\n'),
    result: {
      changes: changesTo(trip, now.days, now.fromDate),
      dayChanges: changed,
      ...(isMoved && { movedTo: now.fromDate ?? trip[0]?.record.date ?? undefined }),
      warnings: warningsOn(now.days, days),
    },
  };
}
