import type { Restaurant } from '../../planner/guide/places.types';
import { entriesOf, entryAt } from '../../trips/hours/dayEntries';
import { atMeal, entryFor } from '../../trips/hours/stopEntries';
import { fit, withEntries } from '../hours/fitting';
import { inSameOrder } from '../hours/inSameOrder';
import { tablesNear } from '../hours/mealTables';
import { cityOfDay, newStop, type Outcome, type Work } from '../plan';

export const isCafe = ({ cuisine }: Restaurant) =>
  /café|coffee|pastry|bakery|churros|baklava/i.test(cuisine);
export const [MORNING, AFTERNOON] = [630, 930];
/** So much earlier or later is as good. */
const BREAKS = [0, 15, -15, 30, -30, 45, 60];

/** A café on the way, about an hour of the day. */
export function withCoffee(task: Work, at: number, from = AFTERNOON): Outcome {
  const { plan, telling, words, newRow } = task;
  const day = plan.days[at]!;
  const city = cityOfDay(day);
  const cafes = city ? tablesNear(task, day, city).filter(isCafe) : [];
  for (const place of cafes) {
    const stop = newStop({ type: 'restaurant', place }, city!, newRow());
    const table = entryFor(stop, from)!;
    const entry = atMeal(table, null);
    const fitted = BREAKS.map((minutes) => from + minutes)
      .map((hour) => entryAt(entry, hour, hour + entry.to! - entry.from!))
      .map((at) => inSameOrder(day, entriesOf(day), at, task))
      .find(Boolean);
    const entries = fitted ?? fit(day, entriesOf(day), telling, entry)?.entries;
    if (entries)
      return {
        plan: { ...plan, days: plan.days.with(at, withEntries(day, entries, telling)) },
      };
  }
  return { refused: words.say('no_such_table', {}) };
}
