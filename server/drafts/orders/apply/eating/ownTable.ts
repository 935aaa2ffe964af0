import { clockOf } from '../../../../planner/guide/openHours';
import { entriesOf, withoutTable } from '../../../../trips/hours/dayEntries';
import type { StoredDay } from '../../../../trips/trips';
import { isDone } from '../../../doing/isDone';
import { withEntries } from '../../../hours/fitting';
import { mealOf } from '../../../hours/mealOf';
import { minutes } from '../../../hours/mealTables';
import type { Outcome, Work } from '../../../plan';
import type { Meal, When } from '../../order';
import { free } from '../free';
import { firstOf, inTurn, refusedFor } from '../working';
import { putMeal, usual } from './putMeal';

/** "A table at Lulu at eight", or dinner at a friend's: they have that meal there then, and nowhere else. */
export function atOwnTable(
  work: Work,
  meal: Meal,
  house: string,
  on: number,
  when: When = {},
): Outcome {
  const had = entriesOf(work.plan.days[on]!).find((one) => mealOf(one) === meal);
  const at = when.at ?? had?.from ?? usual[meal];
  const seated = (day: StoredDay): StoredDay =>
    withEntries(
      day,
      entriesOf(day).map((one) =>
        mealOf(one) === meal ? { ...withoutTable(one, meal), house } : one,
      ),
      work.telling,
    );
  const name = (now: Work): Outcome => {
    const day = now.plan.days[on]!;
    const isMissing = !entriesOf(day).some((one) => mealOf(one) === meal);
    return isMissing
      ? refusedFor(now, 'nothing_changed')
      : { plan: { ...now.plan, days: now.plan.days.with(on, seated(day)) } };
  };
  const then = (now: Work): Outcome => {
    const put = putMeal(now, meal, [on], { at });
    if ('refused' in put) return isDone(put.refused, now.words) ? { plan: now.plan } : put;
    return { plan: put.plan };
  };
  // Whatever they would see at that hour makes room for it.
  const to = at + minutes[meal];
  const clear = (now: Work) => free({ do: 'free', days: [on], from: at, to }, now);
  const put = firstOf([
    () => inTurn(work, [name, then, name]),
    () => inTurn(work, [clear, name, then, name]),
  ]);
  if ('refused' in put || !house) return put;
  const { say } = work.words;
  // Where only the house is new, no hour tells of it.
  const there = say('meal_there', { day: on + 1, place: house, time: clockOf(at) });
  const told = [
    ...(had?.from === at ? [there] : []),
    // Who has no table there yet has to look for themselves.
    ...(when.isBooked ? [] : [say('house_unknown', { place: house })]),
  ];
  return { ...put, told };
}
