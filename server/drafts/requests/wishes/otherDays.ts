import type { Order, Read } from '../../orders/order';
import { dayOf, daySpokenOf } from '../../orders/daySpoken';
import { planSeen } from '../../orders/planSeen';
import { isAbout } from '../../orders/questionTopics';
import { isWhat, says } from '../../orders/token';
import type { Heard, Wording } from '../message';

/** "Monday is too much, move one or two things to another day", "spread it out a bit": what leaves it isn't to be lost. */
export function toOtherDays(orders: Order[], { text, language, plan }: Wording): Order[] {
  if (!isAbout(text, 'toOtherDays', language)) return orders;
  return orders.map((order): Order => {
    const [day, ...more] = (order.do === 'ease' && order.like === 'calm' && order.days) || [];
    if (order.do !== 'ease' || day === undefined || more.length || order.to || order.most)
      return order;
    return { ...order, to: [...plan.days.keys()].filter((at) => at !== day) };
  });
}

/** "Half a day is plenty on Wednesday": the afternoon is free, whatever else was heard. */
export function forHalfADay(read: Read, { text, language }: Heard): Read {
  const days = read.said.flat().filter(({ is }) => is === 'days');
  const on = days[0]?.value as number[] | undefined;
  const isOfDay =
    'ask' in read
      ? read.ask.about === 'what'
      : read.orders.every(({ do: deed }) => /^(?:free|ease|day)$/.test(deed));
  const isMeant = isOfDay && days.length === 1 && on?.length === 1;
  if (!isMeant || !isAbout(text, 'halfDay', language)) return read;
  const { said, goesOn, isInstead } = read;
  return { said, goesOn, isInstead, on, orders: [{ do: 'free', part: 'afternoon', days: on }] };
}

/** "Drop whatever is least worth it on Monday" leaves that to whoever knows the town. */
export function withLeastOut(read: Read, { text, language, plan, today, last }: Heard): Read {
  const tokens = read.said.flat();
  const isOpen = 'ask' in read ? read.ask.about === 'what' : !read.orders.length;
  if (!isOpen || tokens.some(isWhat) || !isAbout(text, 'leastMissed', language)) return read;
  const days = daySpokenOf(planSeen(plan.days, today), tokens, last?.read) ?? dayOf(last?.read);
  if (days?.length !== 1 || !says(tokens, 'drop', 'no', 'less', 'clear')) return read;
  const { said, goesOn, isInstead } = read;
  return { said, goesOn, isInstead, on: days, orders: [{ do: 'ease', like: 'calm', days }] };
}
