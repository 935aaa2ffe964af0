/*
 * Puts a meal at an hour on one or more days, making one where the day has none. The days are
 * chosen first, then each goes through onEach, so a later day sees the plan as the earlier ones
 * left it. On a day the meal is arranged among the other entries, and a table is sought afterwards
 * if the meal is new or its house is closed at the hour asked for.
 */
import { clockOf } from '../../planner/guide/openHours';
import { entriesOf, isSame, withoutTable, type DayEntry } from '../../trips/day/dayEntries';
import type { Meal, Order } from '../order';
import { arrange, type Begins } from './arrange';
import { except, lengths, setTo, tables, withEntries } from './entries';
import { foundOn } from './found';
import { beginsOf } from './begins';
import { isClosed, seated } from './tables';
import { whyNot } from './whyNot';
import { daysOf, onEach, refuse, withDay, type Outcome, type Work } from './work';

type Put = Extract<Order, { do: 'put' }>;

function mealOn({ when = {} }: Put, meal: Meal, work: Work, at: number): Outcome {
  const { plan, words, telling } = work;
  const day = plan.days[at];
  const old = entriesOf(day).find((one) => one.meal === meal && one.from !== null);
  const isOpen = !!when.limit || (when.at === undefined && when.by === undefined);
  const usual = tables[meal][0] + 60;
  const entry: DayEntry = old ?? { is: 'meal', meal, from: usual, to: usual + lengths[meal] };
  const [first, last] = beginsOf(when, entry);
  const [soonest, latest] = tables[meal];
  // Without an exact hour the range asked for is narrowed to the table hours of the meal. Where
  // the two don't meet, it shrinks to the nearer end of what was asked: 600 to 700 against table
  // hours of 720 to 840 gives [700, 700].
  const begins: Begins = isOpen
    ? [Math.min(Math.max(first, soonest), last), Math.max(Math.min(last, latest), first)]
    : [first, last];
  const others = except(entriesOf(day), old);
  const beside = when.beside && foundOn({ days: [day] }, when.beside.what, null)[0]?.entry;
  const next = others.find((one) => beside && isSame(one, beside));
  const line = next ? (when.beside!.side === 'after' ? [next, entry] : [entry, next]) : [];
  // Another house takes the place of one that is closed then.
  const then = isOpen ? entry : setTo(entry, begins[0], begins[0] + entry.to! - entry.from!);
  const isShut = !isOpen && isClosed(work, day, then);
  const own = isShut ? withoutTable(entry, meal) : entry;
  // The map is keyed by the entry object itself, so the same `own` has to be in the list.
  const now = arrange(work, day, [...others, own], { begins: new Map([[own, begins]]), line });
  if (!now)
    return when.beside
      ? refuse(work, 'order_stays', { day: at + 1 })
      : whyNot(work, withoutTable(entry, meal), at, begins);
  const changed = withDay(plan, at, now);
  // A meal that was there and whose house is open keeps its table.
  if (old && !isShut) return { plan: changed };
  const free = entriesOf(now).find((one) => one.meal === meal)!;
  // The search runs on the arranged day, at the hour that arranging gave the meal.
  const table = seated({ ...work, plan: changed }, at, free);
  const seat = table && entriesOf(table).find((one) => one.meal === meal);
  const time = clockOf(free.from!);
  const closed = old?.stop?.name ?? '';
  const told = !isShut
    ? []
    : seat
      ? [words.say('table_closed_then', { old: closed, place: seat.stop!.name ?? '', time })]
      : [words.say('table_closed', { place: closed, day: at + 1 })];
  return { plan: withDay(plan, at, table ?? withEntries(now, entriesOf(now), telling)), told };
}

/** A meal at another hour, or one that the day didn't have. */
export function putMeal(order: Put, meal: Meal, work: Work): Outcome {
  const having = foundOn(work.plan, { meal }, null).map(({ at }) => at);
  // "Every day" is each that has one.
  const all = daysOf(work, order.days ?? having);
  const those = all.filter((at) => having.includes(at));
  // Of several days, those without the meal are left out unless none has it. With lunch on days 0
  // and 2, an order for 0, 1 and 2 changes 0 and 2, while an order for day 1 alone adds a lunch
  // there.
  const days = all.length > 1 && those.length ? those : all;
  return days.length
    ? onEach(work, days, (next, at) => mealOn(order, meal, next, at))
    : refuse(work, `no_${meal}_then`, { day: 1 });
}
