/*
 * Turns a read message into one short line of text. A question goes before the orders; otherwise
 * each order becomes its verb, its details and its days, with semicolons between orders. The
 * details may hold undefined or false, which fall out only when an order is joined, so the
 * functions here can list optional fields in a fixed order and leave gaps.
 */
import { clockOf } from '../../planner/guide/openHours';
import type { Order, What, When } from '../order';
import type { Read } from './read';

/**
 * A number shows only when it is set, so the second museum is "#2 museum". "All" shows for stops
 * and tables alone; other kinds read the same with or without it.
 */
const nameOf = (what: What): string => {
  if ('place' in what) return what.place.name;
  if ('meal' in what) return what.meal;
  const { kind, nth, all } = what;
  if (all && kind === 'stop') return 'all';
  return all && kind === 'table' ? 'tables' : `${nth ? `#${nth} ` : ''}${kind}`;
};
const signed = (by: number) => `${by > 0 ? '+' : ''}${by}`;
/**
 * Compares with undefined because 0 is midnight and must still be told.
 */
const hour = (word: string, at: number | undefined) =>
  at === undefined ? undefined : `${word} ${clockOf(at)}`;

const whenTold = ({ at, limit, by, part, sun, beside, edge }: When) => [
  hour('at', at),
  limit,
  by !== undefined && signed(by),
  part,
  sun && `sun${sun}`,
  beside && `${beside.side} ${nameOf(beside.what)}`,
  edge,
];

function rest(order: Order): (string | undefined | false)[] {
  switch (order.do) {
    case 'put':
      return [
        nameOf(order.what),
        order.instead && `instead of ${nameOf(order.instead)}`,
        ...whenTold(order.when ?? {}),
      ];
    case 'drop':
      return [nameOf(order.what), order.part];
    case 'swap':
      return [order.what?.map(nameOf).join(' + ')];
    case 'eat':
      return [order.like, order.meal, order.near && `near ${order.near.name}`];
    case 'free':
      return [
        order.part,
        order.minutes !== undefined && `${order.minutes} minutes`,
        hour('from', order.from),
        hour('to', order.to),
        order.after && `after ${nameOf(order.after)}`,
      ];
    case 'stay':
      return [
        nameOf(order.what),
        order.minutes !== undefined && `${order.minutes} minutes`,
        order.by !== undefined && signed(order.by),
      ];
    case 'day':
      // A shift without an edge is told as one of the beginning: 30 gives "begin +30".
      return [
        hour('begins', order.begins),
        hour('ends', order.ends),
        order.by !== undefined && `${order.edge ?? 'begin'} ${signed(order.by)}`,
      ];
    case 'ease':
      return [order.like];
    case 'trip':
      return [order.begins, order.by !== undefined && signed(order.by)];
    case 'refuse':
      return [order.why];
    case 'undo':
      return [];
  }
}

/** "put dinner at 20:00 on 2" */
const orderTold = (order: Order): string =>
  [order.do, ...rest(order), order.days && `on ${order.days.map((at) => at + 1).join()}`]
    .filter(Boolean)
    .join(' ');

/** What a message comes to, as tests and `tools/order.mjs` write it; "-" where it asks for nothing. */
export function told({ question, orders, isInstead }: Read): string {
  if (question) return `ask ${question.ask} ${question.said ?? ''}`.trim();
  return `${isInstead ? 'instead ' : ''}${orders.map(orderTold).join('; ')}` || '-';
}
