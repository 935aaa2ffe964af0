import { kilometres, type Position } from '../../../planner/guide/distance';
import type { Sight } from '../../../planner/guide/places.types';
import { entriesOf } from '../../../trips/hours/dayEntries';
import { entryFor } from '../../../trips/hours/stopEntries';
import type { StoredDay } from '../../../trips/trips';
import { withCoffee } from '../../doing/coffee';
import { onEachDay } from '../../doing/eachDay';
import { hours } from '../../doing/freeHours';
import { nothingMore, onBestDay, richerDay, withSight } from '../../doing/moreOf';
import { withEntryAt } from '../../hours/atHour';
import { cityOfDay, isInPlan, isSameTown, newStop, type Outcome, type Work } from '../../plan';
import type { Days, When } from '../order';
import { suitsKind } from './found';
import { sunHours } from './setTime';
import { daysOr, onDays, onEach, refusedFor } from './working';

/** What is seen at night, where nobody else goes in the evening. */
const NIGHTLY = 'bar';
/** What a walk through a quarter is as well. */
const ANY = ['stop', 'walk', 'quarter'];
const coffeeAt = { forenoon: 630, afternoon: 930, evening: 930 };
/** In kilometres. */
const NEAR = 3;
/** So many are tried. */
const MOST = 12;

/** A sight that is new to its day, at an hour that was said. */
function sightAt(work: Work, day: StoredDay, isWanted: (sight: Sight) => boolean, hour: number) {
  const city = cityOfDay(day);
  const free = city?.sights.filter((one) => isWanted(one) && !isInPlan(work.plan, one.id)) ?? [];
  for (const place of free.slice(0, MOST)) {
    const stop = newStop({ type: 'sight', place }, city!, work.newRow());
    const placed = withEntryAt(work, day, entryFor(stop, hour)!, hour);
    if (placed) return placed;
  }
  return null;
}

/** "A garden in Kyoto" is one, on whichever day there. */
function isTown({ plan }: Work, days: number[]): boolean {
  const [first] = days;
  const there = [...plan.days.keys()].filter((at) =>
    isSameTown(plan.days[at]!, plan.days[first!] ?? plan.days[at]!),
  );
  return days.length > 1 && there.length < plan.days.length && there.join() === days.join();
}

/** Something of a kind, which isn't in the plan yet: on each day that is named, or on the first that has room. */
export function putKind(
  work: Work,
  kind: string,
  days: Days,
  when: When = {},
  near: Position | null = null,
): Outcome {
  const { at, part, sun } = when;
  if (kind === 'cafe') {
    const on = daysOr(work, days);
    if (!on) return refusedFor(work, 'which_day');
    return onEach(work, on, (now, day) => {
      const begins = entriesOf(now.plan.days[day]!).flatMap(({ from }) => from ?? []);
      const first = when.edge === 'first' ? Math.min(...begins, coffeeAt.forenoon) : undefined;
      return withCoffee(now, day, at ?? first ?? (part && coffeeAt[part]));
    });
  }
  const isWanted = (sight: Sight) =>
    suitsKind(kind)(sight) && (!near || kilometres(sight, near) <= NEAR);
  const own = onDays(work, days);
  const none = nothingMore(own, isWanted);
  const options = {
    isNight: kind === NIGHTLY,
    begins: part && hours[part],
    isAny: ANY.includes(kind),
  };
  const isOne = !days || isTown(work, days);
  if (isOne && at === undefined && !sun)
    return onBestDay(own, (day) => richerDay(own, day, isWanted, options), none);
  return onEachDay(
    own,
    (day, on, now) => {
      const light = sun && sunHours(now.plan, on, sun, now.telling.month);
      const hour = at ?? light?.[0];
      return hour === undefined
        ? withSight(now, day, isWanted, options)
        : sightAt(now, day, isWanted, hour);
    },
    none,
    isOne,
  );
}
