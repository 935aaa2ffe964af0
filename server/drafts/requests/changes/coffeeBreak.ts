import type { Restaurant } from '../../../planner/guide/places.types';
import { entriesOf, entryAt } from '../../../trips/hours/dayEntries';
import { asks } from '../words/changeWords';
import { placesNamed } from '../words/findNamed';
import { fit, withEntries } from '../hours/fitting';
import { clocksSaid } from '../words/hourAsked';
import { inSameOrder } from '../hours/inSameOrder';
import { mealNamed, tablesNear } from '../hours/mealTables';
import { cityOfDay, mostVisits, newStop, todayIn, visitsOf, type Change } from '../plan';
import { isStill } from '../words/wholeTrip';
import { atMeal, entryFor } from '../../../trips/hours/stopEntries';

const isCafe = ({ cuisine }: Restaurant) =>
  /café|coffee|pastry|bakery|churros|baklava/i.test(cuisine);
const [MORNING, AFTERNOON] = [630, 930];
/** So much earlier or later is as good. */
const BREAKS = [0, 15, -15, 30, -30, 45, 60];

/** "A coffee break on day 2": a café on the way, and no market. */
export const coffeeBreak: Change = (task) => {
  const { plain, plan, telling, words, newRow } = task;
  const isOther = asks(plain, 'remove', 'move', 'replace', 'swap', 'keep', 'begin', 'cheaper');
  if (!asks(plain, 'coffee') || isOther || mealNamed(plain) || clocksSaid(plain).length)
    return null;
  if (!isStill(placesNamed(task))) return null;
  const today = todayIn(plan, telling);
  const at = task.at ?? (today < 0 ? null : today);
  if (at === null) return { refused: words.say('which_day', {}) };
  const day = plan.days[at]!;
  const city = cityOfDay(day);
  const cafes =
    city && visitsOf(day).length < mostVisits ? tablesNear(task, day, city).filter(isCafe) : [];
  const from = asks(plain, 'forenoon') ? MORNING : AFTERNOON;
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
  return { refused: words.say('nothing_fits', {}) };
};
