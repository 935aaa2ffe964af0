import type { DraftDayChange } from '../../../../src/records/draft';
import { entriesOf } from '../../../trips/hours/dayEntries';
import type { StoredDay } from '../../../trips/trips';
import { changesTo, isSameDay } from '../../draftDays';
import type { Plan } from '../../plan';
import { dayChanges, hoursMoved, sayChanges, sideEffects, warningsOn } from './dayChanges';
import type { Answered, Understood } from '../message';
import { toldOnce } from './toldOnce';
import { turnedDays } from './turnedDays';

export const refusal = (refused: string): Answered => ({
  result: { refused },
  days: [],
  reply: refused,
});

/** What a traveller sees of a day. */
const seenOn = (day: StoredDay) =>
  JSON.stringify(
    entriesOf(day).map(({ is, stop, meal, from, to }) => [is, stop?.stop_key, meal, from, to]),
  );

/** What the traveller hears of all that has changed, and what was `told` beside that. */
function replyOf(
  { plan, words, telling }: Understood,
  now: Plan,
  days: number[],
  changed: DraftDayChange[],
  told: string[],
): string {
  const isMoved = now.fromDate !== plan.fromDate;
  // "A park, maybe", and the garden that has just been added is one.
  const isSeen = isMoved || now.days.some((day, at) => seenOn(day) !== seenOn(plan.days[at]!));
  if (!isSeen) return told.join('\n') || words.say('nothing_changed', {});
  const alsoOn = (day: number) => {
    const [old, after] = [plan.days[day - 1]!, now.days[day - 1]!];
    return [...sideEffects(plan.days, old, after, words), ...hoursMoved(old, after, telling.words)];
  };
  // What the change says itself, as of a meal without a table, needs no "other hours".
  const turned = turnedDays(plan.days, now.days, words, told);
  const saidOf = (
    told.length ? days.filter((day) => changed.some((one) => one.day === day)) : days
  ).filter((day) => !turned.days.includes(day));
  const date = now.fromDate && words.date(now.fromDate);
  const moved = isMoved && date ? [words.say('trip_moved', { date })] : [];
  return [...moved, ...turned.told, sayChanges(changed, saidOf, words, alsoOn, told), ...told]
    .filter(Boolean)
    .join('\n');
}

/** What has become of a plan. */
export function answered(message: Understood, now: Plan, toldOf: string[] = []): Answered {
  const { trip, plan, words, telling } = message;
  const told = toldOnce(toldOf, words);
  const days = now.days.flatMap((day, at) => (isSameDay(plan.days[at]!, day) ? [] : [at + 1]));
  const isMoved = now.fromDate !== plan.fromDate;
  if (!days.length && !isMoved) return refusal(told.join('\n') || words.say('nothing_changed', {}));
  const changed = dayChanges(plan.days, now.days, words, telling.words);
  return {
    days,
    reply: replyOf(message, now, days, changed, told),
    result: {
      changes: changesTo(trip, now.days, now.fromDate),
      dayChanges: changed,
      ...(isMoved && { movedTo: now.fromDate ?? trip[0]?.record.date ?? undefined }),
      warnings: warningsOn(now.days, days),
    },
  };
}
