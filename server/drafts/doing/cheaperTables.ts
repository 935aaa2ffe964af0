import type { Meal } from '../../planner/days/dayTask.types';
import type { Restaurant } from '../../planner/guide/places.types';
import { entriesOf, type DayEntry } from '../../trips/hours/dayEntries';
import { knownPlace } from '../../trips/hours/stopEntries';
import { detourFor } from '../hours/detour';
import { withTableAsTimed } from '../hours/tableAsTimed';
import type { StoredDay } from '../../trips/trips';
import { daysAt, type Outcome, type Work } from '../plan';
import { onEachDay } from './eachDay';
import { isTable } from './tables';

/** A meal that costs this is cheap already. */
const CHEAP = 1;

/** And this is dear to anybody. */
const DEAR = 3;

/** In kilometres. */
const AWAY = 3;

/** Nobody reads a longer list. */
const MOST_NAMED = 3;

/** Where a meal has no table yet, one that is cheap. */
function withCheapTable(task: Work, day: StoredDay, meal: Meal | null): StoredDay | null {
  const open = entriesOf(day).find((one) => one.is === 'meal' && (!meal || one.meal === meal));
  const fed = open && withTableAsTimed(task, day, open, ({ price }) => price <= CHEAP);
  const own = fed && entriesOf(fed).find((one) => one.stop && one.meal === open.meal);
  // Where they eat wherever they like, nobody crosses the town for that.
  return own && detourFor(own, entriesOf(fed)) <= AWAY ? fed : null;
}

const priceOf = ({ stop }: DayEntry) => (stop ? (knownPlace(stop)!.place as Restaurant).price : 0);

/** Other tables for a meal, or for all, wherever something cheaper is nearby and open. */
export function withCheaperTables(task: Work, meal: Meal | null): Outcome {
  const kept: string[] = [];
  // Who names one dinner wants that one cheaper.
  const isOne = !!meal && daysAt(task).length === 1;
  const outcome = onEachDay(
    task,
    (day, _at, now) => {
      const tables = entriesOf(day).filter(
        (entry) => isTable(entry) && (!meal || entry.meal === meal),
      );
      // Nobody needs the whole guide where a meal costs little already.
      if (now.isWide && !isOne && tables.some((entry) => priceOf(entry) < DEAR)) return null;
      const dear = tables.filter((entry) => priceOf(entry) > CHEAP);
      const cheaper = dear.reduce((changed, old) => {
        const entry = entriesOf(changed).find(({ stop }) => stop?.stop_key === old.stop!.stop_key);
        if (!entry) return changed;
        const isCheaper = ({ price }: Restaurant) => price < priceOf(old);
        const fed = withTableAsTimed(now, changed, entry, isCheaper);
        if (!fed && priceOf(old) >= DEAR) kept.push(entry.stop!.name ?? '');
        return fed ?? changed;
      }, day);
      return cheaper === day ? withCheapTable(now, day, meal) : cheaper;
    },
    'easy_already',
  );
  const { plan, words } = task;
  const why = (places: string[]) =>
    places.length ? [words.say('no_cheaper_table', { places: words.list(places) })] : [];
  if ('plan' in outcome) return { ...outcome, told: why(kept) };
  // Who asks for one meal hears of its table, however cheap that is.
  const asked = daysAt(task).flatMap((at) =>
    entriesOf(plan.days[at]!).filter((one) => isTable(one) && (!meal || one.meal === meal)),
  );
  const names = asked.length
    ? asked.flatMap(({ stop }) => stop?.name ?? [])
    : meal
      ? [words.say(`meal_${meal}`, {})]
      : [];
  const [refused] = why(kept.length || names.length > MOST_NAMED ? kept : names);
  return { refused: refused ?? words.say('nothing_changed', {}) };
}
