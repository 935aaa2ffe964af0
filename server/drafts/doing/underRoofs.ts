import type { Sight } from '../../planner/guide/places.types';
import { entriesOf } from '../../trips/hours/dayEntries';
import { withEntries } from '../hours/fitting';
import type { Outcome, Work } from '../plan';
import { sightOf } from '../sightOf';
import { withSight } from './moreOf';

const isUnderRoof = ({ indoor }: Sight) => indoor;

/** What lies outdoors makes room for what doesn't, as far as there is any. */
export function underRoofs(
  task: Work,
  at: number,
  [from, to]: readonly [number, number] = [0, Infinity],
): Outcome {
  const { plan, telling, words } = task;
  const old = plan.days[at]!;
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
    return withSight(changed, without, isUnderRoof) ?? now;
  }, old);
  return day === old
    ? { refused: words.say('nothing_fits', {}) }
    : { plan: { ...plan, days: plan.days.with(at, day) } };
}
