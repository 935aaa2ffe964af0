import type { Meal } from '../../planner/days/dayTask.types';
import type { Window } from '../../planner/guide/openHours';
import { cityOf } from '../../planner/guide/places';
import type { FoundPlace } from '../../planner/reading/ownPlan/ownPlan.types';
import { entriesOf } from '../../trips/hours/dayEntries';
import { entryFor } from '../../trips/hours/stopEntries';
import { addPlace } from '../hours/addPlace';
import { arrange, mealOf, setTo } from '../hours/arrange';
import { withEntries } from '../hours/fitting';
import { noRoom, whyNot } from '../hours/whyNot';
import { awayFrom, cityOfDay, daysAt, newStop, type Outcome, type Work } from '../plan';
import type { Side } from './beside';

const EVENING = 1080;
/** So soon after dinner one is there. */
const STROLL = 60;
/** What is new, in a part of the day or beside a meal: on the day that is named, or where it is nearest. */
export const newThen =
  (found: FoundPlace, when: Readonly<Window> | { side: Side; meal: Meal }) =>
  (task: Work): Outcome | null => {
    const { plan, telling, at } = task;
    const city = cityOf(found.place.id);
    const added = city && newStop(found, city, task.newRow());
    if (!added || !/^(?:sight|area)$/.test(found.type)) return null;
    const days = daysAt(task).filter((index) => cityOfDay(plan.days[index]!) === city);
    if (!days.length) return addPlace(task, found);
    let refusal: Outcome = noRoom(task, found.place.name, at);
    for (const index of days.sort(
      (one, other) =>
        awayFrom(plan.days[one]!, found.place) - awayFrom(plan.days[other]!, found.place),
    )) {
      const day = plan.days[index]!;
      const entries = entriesOf(day);
      const entry = entryFor(added);
      const eaten = 'meal' in when && entries.find((one) => mealOf(one) === when.meal);
      if (!entry || ('meal' in when && !eaten)) continue;
      const begins: Readonly<Window> =
        !('meal' in when) || !eaten
          ? (when as Readonly<Window>)
          : when.side === 'after'
            ? [eaten.to!, Math.max(EVENING, eaten.to! + STROLL)]
            : [0, eaten.from! - (entry.to! - entry.from!)];
      const order = arrange(day, entries, [{ entry, begins }], task);
      if (order) {
        // It stays there, whatever is asked for next.
        const kept = order.map((one) => (one.stop === entry.stop ? setTo(one, one.from!) : one));
        return { plan: { ...plan, days: plan.days.with(index, withEntries(day, kept, telling)) } };
      }
      refusal = whyNot(task, entry, index, begins[0]);
    }
    return refusal;
  };
