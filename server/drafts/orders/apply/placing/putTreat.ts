import type { Position } from '../../../../planner/guide/distance';
import type { Restaurant } from '../../../../planner/guide/places.types';
import { entriesOf, isSame } from '../../../../trips/hours/dayEntries';
import { spotOf } from '../../../../trips/hours/stopEntries';
import { withCoffee, type Treat } from '../../../doing/coffee';
import { timed } from '../../../hours/dayItems';
import { mealOf } from '../../../hours/mealOf';
import { noticedOn } from '../../../hours/noticed';
import { daysAt, isAtSea, type Outcome, type Plan, type Work } from '../../../plan';
import type { Days, When } from '../../order';
import { foundOn } from '../found';
import { sunHours } from '../sunHours';
import { daysOr, onEach, refusedFor } from '../working';

const coffeeAt = { forenoon: 630, afternoon: 930, evening: 1020 };
/** "A dessert somewhere in the evening" is after dinner, or before it where they close early. */
const afterDinner = { side: 'after', what: { meal: 'dinner' } } as const;
const NOON = 720;
/** With the way there. */
const A_COFFEE = 90;

/** When a coffee is had before or after something of its day. */
function coffeeBeside({ plan }: Work, at: number, beside: When['beside']): number | undefined {
  const [other] = beside ? foundOn(plan, beside.what, [at]) : [];
  if (!other || other.entry.from === null) return undefined;
  return beside!.side === 'after' ? other.entry.to! : other.entry.from - A_COFFEE;
}

/** "Cheesecake after the museum": where they have lunch then, it is after that. */
function afterMeal(
  { plan }: Work,
  at: number,
  beside: When['beside'],
  treat: Treat,
): When['beside'] {
  const [own] = beside?.side === 'after' ? foundOn(plan, beside.what, [at]) : [];
  if (!own || own.entry.from === null || mealOf(own.entry)) return beside;
  const end = own.entry.to!;
  const next = timed(entriesOf(plan.days[at]!)).find(({ from }) => from! >= end);
  const meal = next && next.from! < end + A_COFFEE ? mealOf(next) : null;
  // A drink goes well before dinner.
  const isFirst = meal === 'lunch' || (!!meal && treat !== 'bar');
  return isFirst ? { side: 'after', what: { meal } } : beside;
}

/** How far what is new to a plan is from the middle of the afternoon. */
const lateness = (before: Plan, { days }: Plan): number =>
  Math.min(
    ...days.flatMap((day, at) =>
      entriesOf(day).flatMap((one) =>
        one.stop && !entriesOf(before.days[at]!).some((old) => isSame(old, one))
          ? Math.abs((one.from ?? 0) - coffeeAt.afternoon)
          : [],
      ),
    ),
  );

interface Where {
  near?: Position | null;
  /** The one that is named. */
  only?: Restaurant;
  /** "An ice cream in Florence": one of the days there will do. */
  isOnce?: boolean;
}

/**
 * A coffee or an ice cream between two sights, on each day that is named. A place that is named goes to the day that
 * notices it least.
 */
export function putTreat(
  work: Work,
  treat: Treat,
  days: Days,
  { at, part, edge, sun, beside }: When = {},
  { near, only, isOnce }: Where = {},
): Outcome {
  const [other] = beside ? foundOn(work.plan, beside.what, days) : [];
  const spot = near ?? (other?.entry.stop ? spotOf(other.entry.stop) : null);
  // A coffee may well come before lunch.
  const isSweet = treat === 'icecream' || (treat === 'cafe' && !!work.sweets?.length);
  const isBreakfast = !!work.sweets?.some((one) => /breakfast|full english/.test(one));
  const put = (now: Work, day: number): Outcome => {
    const begins = entriesOf(now.plan.days[day]!).flatMap(({ from }) => from ?? []);
    // "Churros one morning" are breakfast, too.
    const isMorning = part === 'forenoon' ? !!work.sweets?.length : isBreakfast && !part;
    const isEarly = edge === 'first' || (isMorning && !beside);
    const first = isEarly ? Math.min(...begins, coffeeAt.forenoon) : undefined;
    const light = sun && sunHours(now.plan, day, sun, now.telling.month);
    const said = at ?? light?.[0] ?? first;
    const sit = (then: When['beside']) => {
      const from = said ?? coffeeBeside(now, day, then) ?? (part && coffeeAt[part]);
      const after =
        then?.side === 'after' ? foundOn(now.plan, then.what, [day])[0]?.entry : undefined;
      const isSaid = said !== undefined;
      const until = part === 'forenoon' ? NOON : undefined;
      return withCoffee(now, day, treat, { from, isSaid, until, near: spot, only, after });
    };
    const isLate = part === 'evening' && !beside;
    const then = isLate
      ? afterDinner
      : isSweet || treat === 'bar'
        ? afterMeal(now, day, beside, treat)
        : beside;
    const late = said === undefined && then !== beside ? sit(then) : null;
    return late && 'plan' in late ? late : sit(beside);
  };
  const on = daysOr(work, days) ?? (other ? [other.at] : null);
  if (on && !isOnce) return onEach(work, on, put);
  // "Churros for breakfast one day" can be on any.
  if (!on && !only && at !== undefined) return refusedFor(work, 'which_day');
  const ways = (on ?? daysAt(work))
    .filter((day) => !isAtSea(work.plan.days[day]!))
    .map((day) => put({ ...work, at: day }, day));
  const [best] = ways
    .flatMap((way) => ('plan' in way ? way : []))
    .map((way) => ({
      way,
      cost: noticedOn(work.plan.days, way.plan.days),
      late: lateness(work.plan, way.plan),
    }))
    .sort((one, next) => one.cost - next.cost || one.late - next.late);
  return best?.way ?? ways[0] ?? refusedFor(work, 'which_day');
}
