import { isSameDay } from './dayPlace';
import { visitsOf, type Plan } from './plan';
import { entriesOf, isSame, isUnmoved, type DayEntry } from '../trips/hours/dayEntries';
import { goneBy } from './apply/drop';
import { isDayTrip, isVisit } from './apply/entries';
import { foundFirst, foundOn, isNew } from './apply/found';
import { beginsOf } from './apply/begins';
import { isPast, type Work } from './apply/work';
import type { Order, What } from './order';

const nameOf = ({ stop, meal }: DayEntry, words: Work['words']): string =>
  stop?.name ?? words.say(`meal_${meal ?? 'lunch'}`, {});

/** What was over or had begun, and is no longer as it was. */
function pastChanged({ plan, telling }: Work, after: Plan): DayEntry | undefined {
  return plan.days
    .flatMap((day, at) => {
      const now = entriesOf(after.days[at]!);
      return entriesOf(day)
        .filter((one) => isPast(day, one, telling))
        .filter((one) => !now.some((other) => isUnmoved(one, other)));
    })
    .at(0);
}

/** What an order names: the days on which that stands may change. */
function namedIn(order: Order): What[] {
  if (order.do === 'swap') return order.what ?? [];
  if (order.do === 'put')
    return [order.what, order.instead ?? [], order.when?.beside?.what ?? []].flat();
  return 'what' in order ? [order.what] : [];
}

/** A day that has changed though nothing in the order is about it, or -1. */
function beyond(order: Order, before: Plan, after: Plan): number {
  if (order.do === 'trip' || !order.days) {
    if (order.do !== 'put' && order.do !== 'swap') return -1;
  }
  const named = namedIn(order).flatMap((what) => [
    ...foundFirst(before, what, order.days),
    ...foundFirst(after, what, order.days),
  ]);
  const isAnywhere = order.do === 'put' && isNew(order.what) && !order.days;
  return after.days.findIndex(
    (day, at) =>
      !isSameDay(before.days[at]!, day) &&
      !isAnywhere &&
      !order.days?.includes(at) &&
      !named.some((one) => one.at === at),
  );
}

/** Whether something may go for an order, though others of its kind stay. */
function mayGo(order: Order, work: Work, after: Plan, at: number): (entry: DayEntry) => boolean {
  const now = entriesOf(after.days[at]!);
  const isEaten = (entry: DayEntry) => now.some(({ meal }) => meal === entry.meal);
  const isIn = (found: { entry: DayEntry }[]) => (entry: DayEntry) =>
    found.some((one) => isSame(one.entry, entry));
  if (order.do === 'drop') return isIn(goneBy(order, work));
  // Those hours are what it is about, and what is least missed goes first.
  if (order.do === 'free' || order.do === 'day') return () => true;
  if (order.do === 'ease') return (entry) => isVisit(entry) || isEaten(entry);
  if (order.do === 'put') {
    const instead = order.instead ? isIn(foundFirst(work.plan, order.instead, order.days)) : null;
    const isOut = now.some(isDayTrip);
    return (entry) => !!instead?.(entry) || isOut || (!!entry.meal && isEaten(entry));
  }
  return (entry) => !!entry.meal && isEaten(entry);
}

/** Names of what is no longer in the plan, though it should be. */
function lostBy(order: Order, work: Work, after: Plan): string[] {
  const keys = after.days.flatMap(visitsOf).map(({ stop_key }) => stop_key);
  return work.plan.days.flatMap((day, at) => {
    const isMeant = mayGo(order, work, after, at);
    return entriesOf(day)
      .filter(({ is }) => is === 'stop' || is === 'meal')
      .filter(
        ({ stop, meal }) =>
          (stop && !keys.includes(stop.stop_key)) ||
          (meal && !entriesOf(after.days[at]!).some((one) => one.meal === meal)),
      )
      .filter((entry) => !isMeant(entry))
      .map((entry) => nameOf(entry, work.words));
  });
}

/** Whether what was asked for stands where and when it was asked for. */
function isTrue(order: Order, before: Plan, after: Plan): boolean {
  if (order.do === 'drop')
    return (
      'kind' in order.what ||
      !foundOn(after, order.what, order.days).some(({ entry }) => isVisit(entry))
    );
  if (order.do !== 'put') return true;
  const { what, when = {}, days } = order;
  const isKind = 'kind' in what;
  const keys = before.days.flatMap(visitsOf).map(({ stop_key }) => stop_key);
  const standing = isKind ? undefined : foundOn(before, what, days)[0];
  const now = isKind
    ? foundOn(after, { kind: what.kind, all: true }, days).filter(
        ({ entry }) => !isNew(what) || !keys.includes(entry.stop?.stop_key),
      )
    : foundOn(after, what, days);
  return now.some(({ entry }) => {
    const [first, last] = beginsOf(when, isKind ? entry : (standing?.entry ?? entry));
    return (
      entry.from !== null && (when.by !== undefined || (entry.from >= first && entry.from <= last))
    );
  });
}

/**
 * Whether an order has done what it says and nothing else, whatever has carried it out; else why the plan stays as it
 * was.
 */
export function check(order: Order, work: Work, after: Plan): string | null {
  const { plan, words } = work;
  const past = pastChanged(work, after);
  if (past) return words.say('place_behind', { place: nameOf(past, words) });
  const other = beyond(order, plan, after);
  if (other >= 0) return words.say('would_change_day', { day: other + 1 });
  const lost = lostBy(order, work, after);
  if (lost.length) return words.say('would_lose', { places: words.list(lost) });
  return isTrue(order, plan, after) ? null : words.say('not_as_asked', {});
}
