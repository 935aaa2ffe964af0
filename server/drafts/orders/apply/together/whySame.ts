import { clockOf } from '../../../../planner/guide/openHours';
import { entriesOf, type DayEntry } from '../../../../trips/hours/dayEntries';
import { dinnerAfter } from '../../../doing/askedDays';
import type { Work } from '../../../plan';
import type { Order } from '../../order';
import { freeBy } from './askedHours';
import { activityOn } from '../activity';
import { whyServed } from '../eating/eatenLike';
import { mealThere } from '../eating/putMeal';
import { foundOn, standingOf } from '../found';

/** "Done by six", and dinner is later. */
export const dinnersAfter = (order: Order, work: Pick<Work, 'plan' | 'words'>): string[] =>
  order.do === 'day' && order.ends !== undefined
    ? (order.days ?? []).flatMap((at) => dinnerAfter(work, at, order.ends!))
    : [];

/** Nobody here books a class, so they hear when there is time for it. */
export const timeForIt = (order: Order, { plan, words }: Pick<Work, 'plan' | 'words'>): string[] =>
  order.do === 'free' && order.activity
    ? (order.days ?? []).flatMap((at) => {
        const from = activityOn(plan.days[at]!, order)?.from;
        return from == null ? [] : words.say('time_for_it', { day: at + 1, time: clockOf(from) });
      })
    : [];

/** "A free afternoon in Florence": on which day that is now, where nobody has said it. */
export const freedOn = (
  said: Order,
  order: Order,
  { plan, words }: Pick<Work, 'plan' | 'words'>,
) => {
  const [day, ...more] = order.days ?? [];
  if (order.do !== 'free' || order.activity || said.days?.length === 1) return [];
  const [from] = (day === undefined || more.length ? null : freeBy(order, plan, day)) ?? [];
  // A free morning has no hour from which it is.
  return from ? [words.say('free_from', { day: day! + 1, time: clockOf(from) })] : [];
};

/** "Dinner on Monday", which there is: that may have been a question, or the half of a wish. */
export function whySame(
  order: Order,
  refused: string,
  { plan, words }: Pick<Work, 'plan' | 'words'>,
): string {
  if (order.do === 'drop') {
    const [gone] = order.what.flatMap((one) =>
      typeof one === 'object' && 'place' in one ? one.place : [],
    );
    return gone && !standingOf(plan, gone)
      ? words.say('not_in_plan', { place: gone.name })
      : refused;
  }
  if (order.do === 'eat') return whyServed(order, { words, plan }) ?? refused;
  // "Start at seven every day": nobody lands earlier for that, but another day can begin then.
  const { begins, isNotBefore } = order as { begins?: number; isNotBefore?: boolean };
  const isLater = ({ from }: DayEntry) => from === null || from > begins!;
  if (
    begins !== undefined &&
    !isNotBefore &&
    !order.days &&
    plan.days.flatMap(entriesOf).every(isLater)
  )
    return words.say('which_day', {});
  const [time] = timeForIt(order, { plan, words });
  if (time) return time;
  const dinners = dinnersAfter(order, { plan, words });
  if (dinners.length) return [refused, ...dinners].join('\n');
  const [on, ...others] = order.days ?? [];
  if (order.do === 'free' && order.minutes && on !== undefined && !others.length) {
    const [from, to] = freeBy(order, plan, on)?.map(clockOf) ?? [];
    return from && to ? words.say('free_already', { day: on + 1, from, to }) : refused;
  }
  const [what] = order.do === 'put' && !order.when ? order.what : [];
  if (typeof what !== 'object' || !('meal' in what)) return refused;
  const [own, ...more] = foundOn(plan, what, order.days);
  // "Lunch near there", which it is
  if (order.do === 'put' && order.near)
    return own?.entry.stop && !more.length ? mealThere({ words }, own) : refused;
  if (!own || more.length) return words.say('ask_when', {});
  const place = own.entry.stop?.name ?? words.say(`meal_${what.meal}`, {});
  return words.say('stands_on', { place, day: own.at + 1 });
}
