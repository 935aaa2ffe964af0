import type { RejectionHelp } from '../../../src/records/draft';
import { isAtSea, isOver, type Plan } from '../plan';
import type { Money } from '../../planner/reading/readBudget';
import type { PlanRequest } from '../../planner/reading/wish.types';
import type { TripWords } from '../../planner/words/tripWords';
import type { Telling } from '../../trips/day/dayTitle';
import type { DayEntry } from '../../trips/day/dayEntries';
import type { StoredDay } from '../../trips/trips';

/** What it takes to change a plan. */
export interface Work {
  plan: Plan;
  /** Its `now` is when it is where the trip is, if that has begun. */
  telling: Telling;
  /** For what is said to the traveller. */
  words: TripWords;
  today: string;
  /** What has been written, for the names in it. */
  message?: string;
  /** What the traveller has asked for this trip. */
  asked?: PlanRequest;
  /** What the whole trip may cost from now on. */
  money?: Money | null;
  newRow: () => number;
}

export interface Refused {
  refused: string;
  /** There is nothing to do, and nothing has failed. */
  isSo?: boolean;
  help?: RejectionHelp;
}

/** A changed plan with what to know about it, or why it stays as it was. */
export type Outcome = { plan: Plan; told?: string[] } | Refused;

const already = [
  'nothing_changed',
  'all_planned',
  'day_sails',
  'easy_already',
  'ways_short_on',
  'free_already',
  'no_cheaper_table',
  'no_flight',
];

export const refuse = (
  { words }: Work,
  key: Parameters<Work['words']['say']>[0],
  given: Record<string, string | number> = {},
): Refused => ({
  refused: words.say(key, given),
  isSo: already.includes(key),
});

/** A stop or a meal as it is called in an answer. */
export const nameOf = ({ stop, meal }: DayEntry, { words }: Work): string =>
  stop?.name ?? words.say(`meal_${meal ?? 'lunch'}`, {});

export const withDay = (plan: Plan, at: number, day: StoredDay): Plan => ({
  ...plan,
  days: plan.days.with(at, day),
});

/** The days that an order is about, without those that are over. Who names none means none at sea. */
export const daysOf = ({ plan, telling }: Work, days: number[] | null): number[] =>
  (days ?? [...plan.days.keys()].filter((at) => !isAtSea(plan.days[at]))).filter(
    (at) => !isOver(plan.days[at], telling),
  );

/** Whether something has begun, or is over: it stays as it was. */
export function isPast({ record }: StoredDay, { from }: DayEntry, { now }: Telling): boolean {
  const { date } = record;
  if (!now || !date || date > now.date) return false;
  return from !== null && (date < now.date || from < now.minutes);
}

/** The same done on one day after the other; what comes to nothing on one of several doesn't keep it from the others. */
export function onEach(
  work: Work,
  days: number[],
  change: (work: Work, at: number) => Outcome,
): Outcome {
  let plan = work.plan;
  const told: string[] = [];
  const refused: Refused[] = [];
  const left: number[] = [];
  for (const at of days) {
    const outcome = change({ ...work, plan }, at);
    if ('refused' in outcome) {
      refused.push(outcome);
      if (!outcome.isSo) left.push(at + 1);
    } else {
      plan = outcome.plan;
      told.push(...(outcome.told ?? []));
    }
  }
  if (plan === work.plan)
    return refused.find(({ isSo }) => !isSo) ?? refused[0] ?? refuse(work, 'which_day');
  const { words } = work;
  const [day, ...more] = left;
  if (more.length) told.push(words.say('days_stay', { days: words.list(left.map(String)) }));
  else if (day) told.push(words.say('day_stays', { day }));
  return { plan, told };
}
