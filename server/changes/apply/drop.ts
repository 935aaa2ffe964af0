import type { Order } from '../order';
import { entriesOf, isSame, withoutTable } from '../../trips/day/dayEntries';
import { withEntries } from './entries';
import { foundFirst, foundOn, type Found } from './found';
import { hours } from './free';
import { isPast, refuse, withDay, type Outcome, type Work } from './work';

type Drop = Extract<Order, { do: 'drop' }>;

/** What goes with an order. */
function goneBy({ what, days, part }: Drop, work: Work): Found[] {
  const [from, to] = part ? hours[part] : [-Infinity, Infinity];
  const { plan, telling } = work;
  // There is one Prado, also for who takes it for a stop of another day.
  const all = ('place' in what ? foundFirst : foundOn)(plan, what, days).filter(
    ({ entry }) => !part || (entry.from !== null && entry.from >= from && entry.from < to),
  );
  const ahead = all.filter(({ entry, at }) => !isPast(plan.days[at], entry, telling));
  return ahead.length ? ahead : all;
}

/** Stops and meals that go. Nothing else moves for that: who wants to fill the time says so. */
export function drop(order: Drop, work: Work): Outcome {
  const { what } = order;
  const gone = goneBy(order, work);
  if (!gone.length) {
    if ('place' in what) return refuse(work, 'not_in_plan', { place: what.place.name });
    // A day without museums has none to lose.
    return refuse(work, 'meal' in what || what.all ? 'nothing_changed' : 'which_stop');
  }
  let { plan } = work;
  for (const { entry, at } of gone) {
    const left = entriesOf(plan.days[at]).flatMap((one) => {
      if (!isSame(one, entry)) return one;
      // Without that table one still eats.
      return one.meal && !('meal' in what) ? withoutTable(one, one.meal) : [];
    });
    plan = withDay(plan, at, withEntries(plan.days[at], left, work.telling));
  }
  const meals = 'meal' in what ? gone.filter(({ entry }) => !entry.stop) : [];
  return { plan, told: meals.map(({ at }) => work.words.say('meal_off', { day: at + 1 })) };
}
