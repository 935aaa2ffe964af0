import { isForTreats } from '../../../../planner/guide/treats';
import { entriesOf, isSame, type DayEntry } from '../../../../trips/hours/dayEntries';
import type { StoredDay } from '../../../../trips/trips';
import { treatAt } from '../../../doing/coffee';
import { withoutStop } from '../../../doing/movePlace';
import { tableOf } from '../../../doing/tablesTold';
import { timed } from '../../../hours/dayItems';
import { mealOf } from '../../../hours/mealOf';
import { isAtSetHour } from '../../../hours/whatStays';
import type { Plan, Work } from '../../../plan';
import { putTreat } from '../placing/putTreat';

/** So short before a meal nobody has an ice cream. */
const SOON = 45;

const isBeforeMeal = (treat: DayEntry, day: StoredDay): boolean => {
  const all = timed(entriesOf(day));
  const at = all.findIndex((one) => isSame(one, treat));
  const next = all[at + 1];
  return at >= 0 && !!next && !!mealOf(next) && next.from! - all[at]!.to! < SOON;
};

/** "Nothing before eleven on Saturday": the ice cream of the afternoon doesn't end up right before dinner. */
export const withTreatsInTime = (after: Plan, work: Work): Plan =>
  after.days.reduce((plan, day, at) => {
    const before = work.plan.days[at]!;
    const late = entriesOf(day).find((one) => {
      const place = tableOf(one);
      const isTreat = !!place && !one.meal && isForTreats(place) && !isAtSetHour(one);
      const stood = entriesOf(before).some((old) => isSame(old, one));
      return isTreat && stood && isBeforeMeal(one, day) && !isBeforeMeal(one, before);
    });
    const only = late && tableOf(late);
    const treat = only && treatAt(only);
    if (!treat) return plan;
    const rest = { ...plan, days: withoutStop(plan, { stop: late!.stop!, at }, work) };
    for (const meal of ['lunch', 'dinner'] as const) {
      const beside = { side: 'after', what: { meal } } as const;
      const put = putTreat({ ...work, plan: rest }, treat, [at], { beside }, { only });
      const own =
        'plan' in put && entriesOf(put.plan.days[at]!).find((one) => tableOf(one) === only);
      if (own && !isBeforeMeal(own, put.plan.days[at]!)) return put.plan;
    }
    return plan;
  }, after);
