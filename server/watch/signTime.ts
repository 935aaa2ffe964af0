import type { CallsForHelp } from '../../src/records/trip';
import type { Sign } from './watching';

/** When a sign was made as its phone says, and when it was heard of. */
interface Told extends Pick<Sign, 'kind' | 'ends'> {
  said: number;
  heard: number;
}

const timeOf = ({ recorded_at }: Sign) => Date.parse(recorded_at);

/** When a sign was made, as far as it can be known. Its place among the others may be a later one. */
export const madeAt = ({ recorded_at, said_at, heard_at }: Sign): number =>
  Math.min(Date.parse(recorded_at), said_at, heard_at);

/** Of signs in their order. */
export function callsIn(signs: readonly Sign[]): CallsForHelp {
  const calls: Record<string, boolean> = {};
  for (const { kind, client_key: key, ends = Object.keys(calls) } of signs)
    if (kind === 'sos') calls[key] ??= true;
    else for (const ended of ends) calls[ended] = false;
  return calls;
}

/** A check-in from the future comes from a clock that is ahead, as the call's may have been. */
const isAfter = ({ said, heard }: Told, call: Sign): boolean =>
  said > (said > heard ? call.said_at : Math.min(call.said_at, call.heard_at));

/**
 * The time that gives a sign its place among those that were heard of earlier. Clocks of phones are
 * wrong now and then, and a call for help leaves before older check-ins: no check-in hides one that
 * was made later, or that it doesn't end.
 */
export function signTime(told: Told, earlier: readonly Sign[]): number {
  const { kind, ends } = told;
  const made = Math.min(told.said, told.heard);
  const others = earlier.filter((sign) => sign.kind !== kind);
  if (!others.length) return made;
  const last = Math.max(...others.map(timeOf));
  const stands = callsIn(earlier);
  const endsOne = ends?.some((key) => stands[key]);
  const mayHide = (call: Sign) =>
    ends && stands[call.client_key]
      ? ends.includes(call.client_key)
      : endsOne || isAfter(told, call);
  if (kind === 'check_in' && !others.every(mayHide)) return Math.min(made, last - 1);
  return made > last ? made : told.heard;
}
