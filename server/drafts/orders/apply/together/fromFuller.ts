import { entriesOf, isSame, type DayEntry } from '../../../../trips/hours/dayEntries';
import type { StoredDay } from '../../../../trips/trips';
import { notFull } from '../../../hours/askedHours';
import { timed } from '../../../hours/dayItems';
import { withEntries } from '../../../hours/fitting';
import { gapOn } from '../../../hours/gapElsewhere';
import { noticed } from '../../../hours/noticed';
import { canGo } from '../../../hours/whatStays';
import { withoutHole } from '../../../hours/withoutHole';
import type { Plan, Work } from '../../../plan';
import type { Order } from '../../order';
import { foundOn } from '../found';
import { movableOn } from './makeRoom';

/** So long nobody wants to be without plans in the middle of a day, if it wasn't nearly so before. */
const [HOLE, MORE] = [210, 60];
/** And so long nobody minds. */
const A_WAIT = 120;
/** A glance at a bridge fills no afternoon. */
const LEAST = 40;

/** The longest time between two things of a day, and when it begins and ends. */
function longestWait(day: StoredDay): { long: number; hours: [number, number] } {
  const waits = timed(entriesOf(day)).map((one, at, all) => {
    const since = at ? all[at - 1]!.to! : one.from!;
    return { long: one.from! - since, hours: [since, one.from!] as [number, number] };
  });
  return waits.sort((one, other) => other.long - one.long)[0] ?? { long: 0, hours: [0, 0] };
}

const sightsOn = (day: StoredDay) => entriesOf(day).filter(canGo).length;
const isOn = (day: StoredDay, entry: DayEntry) => entriesOf(day).some((one) => isSame(one, entry));

/** The day with something of another one in its longest hole, which has what has left it. */
function filledFrom(from: number, at: number, plan: Plan, work: Work, stays: DayEntry[]) {
  const { telling } = work;
  const [day, other] = [plan.days[at]!, plan.days[from]!];
  const { long, hours } = longestWait(day);
  return movableOn(plan, from)
    .filter((one) => one.to! - one.from! >= LEAST && !stays.some((each) => isSame(each, one)))
    .flatMap((entry) => {
      const gap = gapOn(entry, at, { ...work, plan }, hours);
      if (!gap) return [];
      const left = withoutHole(other, entriesOf(other), entry, { telling });
      const days = plan.days
        .with(at, withEntries(day, gap.entries, telling))
        .with(from, withEntries(other, left, telling));
      const isBetter = longestWait(days[at]!).long < long - LEAST;
      const isWhole = longestWait(days[from]!).long <= Math.max(A_WAIT, longestWait(other).long);
      const cost = gap.cost + noticed(entriesOf(other), left);
      return isBetter && isWhole ? [{ days, cost }] : [];
    });
}

/**
 * "The museum on Friday", and Thursday has nothing from three until dinner: it gets something that Friday had, if that
 * is the fuller day now.
 */
export function withFromFuller(orders: Order[], after: Plan, work: Work): Plan {
  const { days: before } = work.plan;
  const stays = orders.flatMap((order) =>
    ('what' in order && order.what ? [order.what].flat() : []).flatMap((what) =>
      foundOn(after, what, null).map(({ entry }) => entry),
    ),
  );
  const isKept = (at: number) =>
    orders.some(
      (order) => order.do === 'keep' && !order.what && (order.days?.includes(at) ?? true),
    );
  return notFull(after.days, [...after.days.keys()]).reduce((plan, at) => {
    const day = plan.days[at]!;
    const { long } = longestWait(day);
    if (long < Math.max(HOLE, longestWait(before[at]!).long + MORE)) return plan;
    const gone = stays.filter((one) => isOn(before[at]!, one) && !isOn(day, one));
    const [best] = [...plan.days.keys()]
      .filter((to) => to !== at && !isKept(to) && sightsOn(plan.days[to]!) > sightsOn(day))
      .filter((to) => gone.some((one) => isOn(plan.days[to]!, one)))
      .flatMap((to) => filledFrom(to, at, plan, work, stays))
      .sort((one, other) => one.cost - other.cost);
    return best ? { ...plan, days: best.days } : plan;
  }, after);
}
