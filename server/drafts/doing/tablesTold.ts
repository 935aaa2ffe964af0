import type { Restaurant } from '../../planner/guide/places.types';
import { clockOf } from '../../planner/guide/openHours';
import type { TripWords } from '../../planner/words/tripWords';
import { entriesOf, type DayEntry } from '../../trips/hours/dayEntries';
import { knownPlace } from '../../trips/hours/stopEntries';
import type { StoredDay } from '../../trips/trips';
import { mealOf } from '../hours/mealOf';
import { isUsual } from '../hours/mealTables';
import { isAtOwnTable } from '../hours/whatStays';
import type { Plan, Work } from '../plan';

export const tableOf = ({ stop }: DayEntry): Restaurant | null => {
  const found = stop && knownPlace(stop);
  return found?.type === 'restaurant' ? found.place : null;
};

/** That some days, from 0, have a meal without a table: one sentence for all of them. */
export function mealsFree(words: TripWords, days: number[]): string[] {
  const all = [...new Set(days)].sort((one, other) => one - other);
  const day = words.list(all.map((at) => `${at + 1}`));
  return all.length ? [words.say('meal_free', { day, count: all.length })] : [];
}

const isDear = (entry: DayEntry) => !!tableOf(entry) && !isUsual(tableOf(entry)!);

/** The tables that meals of a day have now, where those cost much more than the ones before. */
export const dearTables = ({ words }: Pick<Work, 'words'>, before: StoredDay, after: StoredDay) =>
  entriesOf(after).flatMap((one) => {
    const old = entriesOf(before).find((entry) => entry.meal === one.meal);
    return isDear(one) && !(old && isDear(old))
      ? words.say('dear_table', { place: one.stop?.name ?? '' })
      : [];
  });

/** Why a meal that was only to be at another hour is at another table, or at none. */
export function tablesChanged(
  { words, plan }: Pick<Work, 'words' | 'plan'>,
  after: Plan,
): string[] {
  const free: number[] = [];
  const others = after.days.flatMap((day, at) => {
    const before = entriesOf(plan.days[at]!);
    return entriesOf(day).flatMap((one) => {
      const old =
        one.meal &&
        // A food hall that is seen right before lunch wasn't lunch.
        (before.find((entry) => entry.meal === one.meal) ??
          before.find((entry) => mealOf(entry) === one.meal));
      if (one.is === 'meal' && (!old || old.stop) && !isAtOwnTable(one)) free.push(at);
      if (!one.meal || !one.stop || !old?.stop || old.stop.stop_key === one.stop.stop_key)
        return [];
      return words.say('table_closed_then', {
        old: old.stop.name ?? '',
        place: one.stop.name ?? '',
        time: clockOf(one.from!),
      });
    });
  });
  const dear = after.days.flatMap((day, at) => dearTables({ words }, plan.days[at]!, day));
  return [...others, ...dear, ...mealsFree(words, free)];
}

/** Of several meals that shall be at another hour, those whose tables aren't open then. */
export function tablesKept({ words }: Pick<Work, 'words'>, meals: DayEntry[]): string[] {
  const places = meals.flatMap((one) => (tableOf(one) && one.stop?.name) || []);
  return places.length ? [words.say('tables_stay', { places: words.list(places) })] : [];
}

/** Tables that meals of some days had on another plan: who then asks for another one means none of them. */
export const tablesOnly = (other: Plan, plan: Plan, days: number[]): string[] =>
  days.flatMap((at) =>
    entriesOf(other.days[at]!).flatMap((one) => {
      const isStill = entriesOf(plan.days[at]!).some(
        ({ meal, stop }) => meal === one.meal && stop?.stop_key === one.stop?.stop_key,
      );
      return (!isStill && tableOf(one) && one.stop?.stop_key) || [];
    }),
  );
