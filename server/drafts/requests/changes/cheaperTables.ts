import type { Restaurant } from '../../../planner/guide/places.types';
import { knownPlace } from '../../../trips/hours/stopEntries';
import { entriesOf, type DayEntry } from '../../../trips/hours/dayEntries';
import { asks } from '../words/changeWords';
import { eachDay } from '../words/eachDay';
import { placesNamed } from '../words/findNamed';
import { mealNamed, withTableFor } from '../hours/mealTables';
import { kindsIn } from '../words/sightsMeant';
import { isTable } from './noTables';
import type { Change } from '../plan';
import { isStill } from '../words/wholeTrip';

/** A meal that costs this is cheap already. */
const CHEAP = 1;

/** And this is dear to anybody. */
const DEAR = 3;

const priceOf = ({ stop }: DayEntry) => (stop ? (knownPlace(stop)!.place as Restaurant).price : 0);

/** "Cheaper restaurants" are other tables, and no other sights. */
export const cheaperTables: Change = (task) => {
  const { plain } = task;
  const meal = mealNamed(plain);
  const isDear = asks(plain, 'remove') && asks(plain, 'dear');
  if (!(isDear || asks(plain, 'cheaper')) || !(meal || asks(plain, 'food', 'tables'))) return null;
  if (kindsIn(plain).length || !isStill(placesNamed(task))) return null;
  const kept: string[] = [];
  const outcome = eachDay(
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
};
