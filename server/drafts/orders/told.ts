import { clockOf } from '../../planner/guide/openHours';
import type { Ask, Days, Order, Read, What } from './order';

const nameOf = (what: What | 'hotel'): string => {
  if (typeof what === 'string') return what;
  if ('place' in what) return what.place.name;
  if ('meal' in what) return what.meal;
  const { kind, nth, count, over } = what;
  const isOver = over !== undefined && `over ${over}`;
  return [nth && `#${nth}`, isOver, count, kind].filter(Boolean).join(' ');
};
const names = (what: What[] | undefined) => what?.map(nameOf).join(' + ');
const onDays = (days: Days) => days && `on ${days.map((day) => day + 1).join(',') || 'none'}`;
const suns = { rise: 'sunrise', set: 'sunset', dark: 'after dark', light: 'by daylight' };
const signed = (by: number) => `${by > 0 ? '+' : ''}${by}`;

function rest(order: Order): (string | undefined | null | false)[] {
  switch (order.do) {
    case 'put': {
      const { at, limit, by, part, sun, beside, edge } = order.when ?? {};
      return [
        names(order.what),
        order.instead && `instead of ${names(order.instead)}`,
        order.near && `near ${nameOf(order.near)}`,
        order.house !== undefined && `in ${order.house || 'their house'}`,
        at !== undefined && `at ${clockOf(at)}`,
        limit,
        by !== undefined && signed(by),
        part,
        sun && suns[sun],
        beside && `${beside.side} ${nameOf(beside.what)}`,
        edge,
      ];
    }
    case 'drop':
      return [
        names(order.what),
        order.but && `but ${names(order.but)}`,
        order.part,
        order.from !== undefined && `from ${clockOf(order.from)}`,
      ];
    case 'swap':
      return [names(order.what)];
    case 'keep':
      return [names(order.what), order.part];
    case 'eat':
      return [
        order.like,
        order.meal,
        order.instead && `instead of ${names(order.instead)}`,
        order.at !== undefined && `at ${clockOf(order.at)}`,
      ];
    case 'free':
      return [
        order.part,
        order.minutes !== undefined && `${order.minutes} minutes`,
        order.from !== undefined && `from ${clockOf(order.from)}`,
        order.to !== undefined && `to ${clockOf(order.to)}`,
        order.after && `after ${nameOf(order.after)}`,
      ];
    case 'stay':
      return [
        names(order.what),
        order.minutes !== undefined && `${order.minutes} minutes`,
        order.by !== undefined && signed(order.by),
      ];
    case 'day':
      return [
        order.begins !== undefined && `begins ${clockOf(order.begins)}`,
        order.ends !== undefined && `ends ${clockOf(order.ends)}`,
        order.edge,
        order.edge && (order.by === undefined ? 'later' : signed(order.by)),
      ];
    case 'ease':
      return [order.like, order.part, order.to && `to ${order.to.map((at) => at + 1).join()}`];
    case 'trip':
      return [order.begins, order.by !== undefined && signed(order.by)];
    case 'refuse':
      return [order.why];
    case 'undo':
      return [];
  }
}

/** An order in a few words, as people write it in tests and read it in `tools/order.mjs`. */
export const orderTold = (order: Order): string =>
  [order.do, ...rest(order), onDays(order.days)].filter(Boolean).join(' ');

const askTold = (ask: Ask): string => `ask ${ask.about}${'said' in ask ? ` ${ask.said}` : ''}`;

export const told = (read: Read): string =>
  `${read.isInstead ? 'instead ' : ''}${
    'ask' in read ? askTold(read.ask) : read.orders.map(orderTold).join('; ') || 'nothing'
  }`;
