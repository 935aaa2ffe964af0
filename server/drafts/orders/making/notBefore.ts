import type { Days, Order } from '../order';
import { stopsOn } from '../seenPlan';
import { ownOf } from '../token';
import type { Told } from './whatsOf';
import { hourAt, type Hour } from './when';

/** "No museums until eleven": those of the plan come later, none of them goes, and nobody asked for one more. */
export function notBefore(days: Days, { message, plan }: Told): Order | null {
  const own = ownOf(message);
  const at = own.findIndex(({ is }) => is === 'no');
  const [kind, until, hour] = own.slice(at + 1);
  const isSo =
    at >= 0 &&
    /^kinds?$/.test(kind?.is ?? '') &&
    /^(?:before|until)$/.test(until?.is ?? '') &&
    hour?.is === 'hour';
  if (!isSo) return null;
  const what = stopsOn(plan, days).flatMap(({ stop: { key, name, kinds } }) =>
    kinds.includes(kind!.value as string) ? [{ place: { key, name } }] : [],
  );
  const when = { at: hourAt(hour.value as Hour, 'visit'), limit: 'earliest' } as const;
  return what.length ? { do: 'put', days, what, when } : null;
}
