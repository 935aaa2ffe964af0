import type { Step } from '../net/listen';
import type { Token } from '../token';

/** What can stand between places and their days where nothing else is said of them. */
const light = /^(?:[-,.]|\?\?|and|the|can|want|put|move|see|we|rather|instead|<?on|<?to)$/;
const marks = { place: 'P', days: 'D' };

/**
 * "The Louvre and the Orsay on Tuesday, and Versailles on Thursday": each place on the day that is said with it, before or
 * behind all of them.
 */
export function eachOnItsDay(message: Token[]): Step[] | null {
  const since = message.findLastIndex(({ is }) => is === '|');
  const named = message.flatMap(({ is }, at) =>
    at > since && (is === 'place' || is === 'days') ? [{ at, mark: marks[is] }] : [],
  );
  const order = named.map(({ mark }) => mark).join('');
  const isBehind = /^(?:P+D){2,}$/.test(order);
  const isOnly = message.slice(since + 1).every(({ is }) => is in marks || light.test(is));
  // Where each day has one place, the net knows that, and whatever else is meant.
  if (!isOnly || !order.includes('PP') || !(isBehind || /^(?:DP+){2,}$/.test(order))) return null;
  const days = named.filter(({ mark }) => mark === 'D').map(({ at }) => at);
  return named.flatMap(({ at, mark }): Step[] => {
    const day = isBehind ? days.find((one) => one > at) : days.findLast((one) => one < at);
    return mark === 'P' ? ['put', at, 'on', day!] : [];
  });
}
