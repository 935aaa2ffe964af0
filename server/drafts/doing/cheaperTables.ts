import type { Meal } from '../../planner/days/dayTask.types';
import type { Restaurant } from '../../planner/guide/places.types';
import { entriesOf, type DayEntry } from '../../trips/hours/dayEntries';
import { knownPlace } from '../../trips/hours/stopEntries';
import { withTableFor } from '../requests/hours/mealTables';
import type { Outcome, Work } from '../requests/plan';
import { onEachDay } from './eachDay';
import { isTable } from './tables';

/** A meal that costs this is cheap already. */
const CHEAP = 1;

/** And this is dear to anybody. */
const DEAR = 3;

const priceOf = ({ stop }: DayEntry) => (stop ? (knownPlace(stop)!.place as Restaurant).price : 0);

/** Other tables for a meal, or for all, wherever something cheaper is nearby and open. */
export function withCheaperTables(task: Work, meal: Meal | null): Outcome {
  const kept: string[] = [];
  const outcome = onEachDay(
    task,
    (day, _at, now) => {
      const dear = entriesOf(day).filter(
        (entry) => isTable(entry) && priceOf(entry) > CHEAP && (!meal || entry.meal === meal),
      );
      const cheaper = dear.reduce((changed, old) => {
        const entry = entriesOf(changed).find(({ stop }) => stop?.stop_key === old.stop!.stop_key);
        if (!entry) return changed;
        const isCheaper = ({ price }: Restaurant) => price < priceOf(old);
        const fed = withTableFor(now, changed, entry, isCheaper);
        if (!fed && priceOf(old) >= DEAR) kept.push(entry.stop!.name ?? '');
        return fed ?? changed;
      }, day);
      return cheaper === day ? null : cheaper;
    },
    'easy_already',
  );
  const told = kept.length
    ? [task.words.say('no_cheaper_table', { places: task.words.list(kept) })]
    : [];
  if ('plan' in outcome) return { ...outcome, told };
  return { refused: told[0] ?? task.words.say('nothing_changed', {}) };
}
