import { kilometres, type Position } from '../../planner/guide/distance';
import type { Restaurant } from '../../planner/guide/places.types';
import { entriesOf, entryAt } from '../../trips/hours/dayEntries';
import { atMeal, entryFor } from '../../trips/hours/stopEntries';
import { fit, withEntries } from '../hours/fitting';
import { inSameOrder } from '../hours/inSameOrder';
import { tablesNear } from '../hours/mealTables';
import { leastNoticed } from '../hours/noticed';
import { noRoom } from '../hours/whyNot';
import { cityOfDay, newStop, type Outcome, type Work } from '../plan';

/** What people have between two sights, and which kitchens are for that. */
const treats = {
  cafe: /café|coffee|pastry|bakery|churros|baklava/i,
  icecream: /ice cream/i,
};
export type Treat = keyof typeof treats;
export const isTreat = (kind: string): kind is Treat => Object.hasOwn(treats, kind);
/** What somebody has between two sights who names that place and no meal. */
export const treatAt = (place: Restaurant): Treat | undefined =>
  (Object.keys(treats) as Treat[]).find((treat) => serving(treat)(place));
export const serving =
  (treat: Treat) =>
  ({ cuisine }: Restaurant): boolean =>
    treats[treat].test(cuisine);
export const [MORNING, AFTERNOON] = [630, 930];
/** So long nobody sits over a coffee. */
const PAUSE = 45;
/** So much earlier or later is as good, and so much more where nobody has said an hour. */
const BREAKS = [0, 15, -15, 30, -30, 45, 60];
const ANY_TIME = [...BREAKS, 75, 90];

interface Pause {
  from?: number;
  /** Somebody has said that hour. */
  isSaid?: boolean;
  near?: Position | null;
  only?: Restaurant;
}

/** A café on the way, about an hour of the day: at an hour that was said, or about then where the day notices it least. */
export function withCoffee(task: Work, at: number, treat: Treat, pause: Pause = {}): Outcome {
  const { from = AFTERNOON, isSaid = false, near, only } = pause;
  const { plan, telling, words, newRow } = task;
  const day = plan.days[at]!;
  const city = cityOfDay(day);
  const own = city ? tablesNear(task, day, city).filter(serving(treat)) : [];
  const cafes = only
    ? [only]
    : near
      ? own.sort((one, other) => kilometres(one, near) - kilometres(other, near))
      : own;
  for (const place of cafes) {
    const stop = newStop({ type: 'restaurant', place }, city!, newRow());
    const table = entryFor(stop, from)!;
    const entry = atMeal(table, null);
    const wayAt = (minutes: number) => {
      const hour = from + minutes;
      const seat = entryAt(entry, hour, hour + PAUSE);
      return inSameOrder(day, entriesOf(day), seat, task);
    };
    const fitted = isSaid
      ? BREAKS.map(wayAt).find(Boolean)
      : leastNoticed(entriesOf(day), ANY_TIME.map(wayAt));
    const entries = fitted ?? fit(day, entriesOf(day), telling, entry)?.entries;
    if (entries)
      return {
        plan: { ...plan, days: plan.days.with(at, withEntries(day, entries, telling)) },
      };
  }
  const [nearest] = cafes;
  return nearest ? noRoom(task, nearest.name, at) : { refused: words.say('no_such_table', {}) };
}
