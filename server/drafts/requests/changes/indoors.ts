import type { Sight } from '../../../planner/guide/places.types';
import { entriesOf } from '../../../trips/hours/dayEntries';
import { asks } from '../words/changeWords';
import { placesNamed } from '../words/findNamed';
import { withEntries } from '../hours/fitting';
import { hoursNamed } from './freeHours';
import { mealNamed } from '../hours/mealTables';
import { withSight } from './moreOf';
import { kindsIn, sightOf } from '../words/sightsMeant';
import { todayIn, type Change, type Task } from '../plan';
import { isStill } from '../words/wholeTrip';

const isUnderRoof = ({ indoor }: Sight) => indoor;

const isAsked = ({ plain }: Task) =>
  asks(plain, 'indoors') || (asks(plain, 'rain') && asks(plain, 'something', 'instead'));

/** "It's raining, something indoors please": what lies outdoors makes room, as far as there is better. */
export const indoors: Change = (task) => {
  const { plain, plan, telling, words } = task;
  if (!isAsked(task) || asks(plain, 'remove', 'keep') || kindsIn(plain).length || mealNamed(plain))
    return null;
  if (!isStill(placesNamed(task))) return null;
  const today = todayIn(plan, telling);
  const at = task.at ?? (today < 0 ? null : today);
  if (at === null) return { refused: words.say('which_day', {}) };
  const old = plan.days[at]!;
  const [from, to] = hoursNamed(plain) ?? [0, Infinity];
  const meant = entriesOf(old).filter(
    (entry) => entry.from === null || (entry.from >= from && entry.from < to),
  );
  const outside = meant
    .flatMap(({ stop }) => stop ?? [])
    .filter((stop) => {
      const sight = sightOf({ stop });
      return !!sight && !sight.indoor && !stop.booking;
    });
  const day = outside.reduce((now, stop) => {
    const left = entriesOf(now).filter((entry) => entry.stop?.stop_key !== stop.stop_key);
    const without = withEntries(now, left, telling);
    const changed = { ...task, at, plan: { ...plan, days: plan.days.with(at, now) } };
    return withSight(changed, without, isUnderRoof, false, true) ?? now;
  }, old);
  return day === old
    ? { refused: words.say('nothing_fits', {}) }
    : { plan: { ...plan, days: plan.days.with(at, day) } };
};
