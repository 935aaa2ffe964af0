/*
 * Takes the tables out of the days, all of them or only those of a named meal or part of the day.
 * The filter picks them within each day, and withEntries puts the day together from what is left.
 */
import { entriesOf } from '../../../trips/hours/dayEntries';
import { asks } from '../words/changeWords';
import { eachDay } from '../words/eachDay';
import { placesNamed } from '../words/findNamed';
import { withEntries } from '../hours/fitting';
import { hoursNamed } from './freeHours';
import { mealNamed } from '../hours/mealTables';
import { kindsIn } from '../words/sightsMeant';
import type { Change } from '../plan';
import { without } from '../hours/squeeze';
import { isStill } from '../words/wholeTrip';
import { isTable } from '../../doing/tables';

/** "Remove all restaurants": one eats all the same, wherever one likes. */
export const noTables: Change = (task) => {
  const { plain, telling } = task;
  if (!asks(plain, 'tables') || !asks(plain, 'remove')) return null;
  const meal = mealNamed(plain);
  // Wishes for another, cheaper or additional table are not meant here, even if they also say
  // "remove".
  if (asks(plain, 'add', 'other', 'replace', 'cheaper', 'dear', 'keep') || kindsIn(plain).length)
    return null;
  if (!isStill(placesNamed(task))) return null;
  // Without a part of the day, all hours count. A table that begins just when the part ends stays.
  const [from, to] = hoursNamed(plain) ?? [0, Infinity];
  return eachDay(
    task,
    (day) => {
      const entries = entriesOf(day);
      const tables = entries.filter(
        (entry) =>
          isTable(entry) &&
          (!meal || entry.meal === meal) &&
          entry.from! >= from &&
          entry.from! < to,
      );
      // Null stands for a day without such a table, which is left as it is.
      return tables.length ? withEntries(day, without(entries, tables), telling) : null;
    },
    'nothing_changed',
  );
};
