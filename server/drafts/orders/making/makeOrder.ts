import { beginOrder, edgeOrder, endOrder } from './dayOrder';
import { dropOrder } from './dropOrder';
import { easeOrder } from './easeOrder';
import { eatOrder } from './eatOrder';
import { freeOrder } from './freeOrder';
import { notBefore } from './notBefore';
import type { Days, Order, Refused, What } from '../order';
import { putOrder } from './putOrder';
import { stopsOn } from '../seenPlan';
import { says, ownOf } from '../token';
import { whatsOf, type Told } from './whatsOf';
import { A_BIT, lengthOf, partOf, shiftOf, valueAt, type Making } from './wishMarks';
import type { Wish } from './wishesOf';

/** "Two hours in the museum", "a bit longer at the market" */
const stay: Making = (wish, days, told) => {
  const what = whatsOf(wish.has.what, told, { on: days });
  const isShift = wish.is.some((one) => one === 'later' || one === 'earlier');
  const minutes = lengthOf(wish, told);
  if (!what.length || !(minutes || isShift)) return null;
  const by = (minutes ?? A_BIT) * (wish.is.includes('earlier') ? -1 : 1);
  return { do: 'stay', days, what, ...(isShift ? { by } : { minutes }) };
};

/** "Two days later", "from 5 May" */
const trip: Making = (wish, _, told) => {
  if (wish.deed !== 'trip on') return { do: 'trip', days: null, by: shiftOf(wish, told, 'what') };
  const value = valueAt<string | number[]>(wish, 'what', told);
  const begins = Array.isArray(value) ? told.plan.days[value[0]!]?.date : value;
  return begins ? { do: 'trip', days: null, begins } : null;
};

const swap: Making = (wish, days, told) => {
  const named = whatsOf(wish.has.what, told, { on: days });
  // "Swap the two museums"
  const what = named.flatMap((one): What[] => {
    if (typeof one !== 'object' || !('kind' in one)) return [one];
    const stops = stopsOn(told.plan, days).filter(({ stop }) => stop.kinds.includes(one.kind));
    return stops.length === 2
      ? stops.map(({ stop: { key, name } }) => ({ place: { key, name } }))
      : [one];
  });
  // "Swap our second and third day, the forecast's better", of which only the swap was heard
  const said = ownOf(told.message).filter(({ is }) => is === 'days');
  const both = what.length || days ? days : said.flatMap(({ value }) => value as number[]);
  if (!what.length && both?.length !== 2) return null;
  return { do: 'swap', days: both, ...(what.length && { what }) };
};

const keep: Making = (wish, days, told) => {
  // Nobody has to say which museum it is that stays.
  const unclear: Told['unclear'] = [];
  const what = whatsOf(wish.has.what, { ...told, unclear }, { on: days });
  told.unclear.push(...unclear.filter(({ about }) => about !== 'which'));
  const part = partOf(wish);
  return { do: 'keep', days, ...(what.length && { what }), ...(part && { part }) };
};

/** "Keep the first afternoon light" leaves something of it. */
const free: Making = (wish, days, told) => {
  const own = ownOf(told.message);
  const isPart =
    Object.keys(wish.has).every((place) => place === 'on') && !wish.is.includes('while');
  return isPart && says(own, 'ease') && !says(own, 'free')
    ? easeOrder({ ...wish, deed: 'ease calm' }, days, told)
    : freeOrder(wish, days, told);
};

const undo: Making = () => ({ do: 'undo', days: null });
const refuse: Making = ({ deed }) => ({
  do: 'refuse',
  days: null,
  why: deed.split(' ')[1] as Refused,
});

const makers: Record<string, Making> = {
  put: putOrder,
  drop: dropOrder,
  keep,
  swap,
  eat: eatOrder,
  free,
  stay,
  ease: easeOrder,
  trip,
  begin: edgeOrder,
  end: edgeOrder,
  begins: beginOrder,
  ends: endOrder,
  undo,
  refuse,
};

/** The order that a wish makes of what was said; null where it makes none. */
export const makeOrder = (wish: Wish, days: Days, told: Told): Order | null =>
  (/^(?:put|drop|begins)/.test(wish.deed) ? notBefore(days, told) : null) ??
  makers[wish.deed.split(' ')[0]!]?.(wish, days, told) ??
  null;
