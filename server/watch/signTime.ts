import type { Sign } from './watching';

/** When a sign was made as its phone says, and when it was heard of. */
interface Told {
  kind: Sign['kind'];
  said: number;
  heard: number;
  /** The call for help of which the phone knows that it was made later. */
  beforeSos: string;
  /** Whether its phone knew of a call for help that it ends. */
  endsSos: boolean;
}

const timeOf = ({ recorded_at }: Sign) => Date.parse(recorded_at);

/** When a sign was made, as far as it can be known. Its place among the others may be a later one. */
export const madeAt = ({ recorded_at, said_at, heard_at }: Sign): number =>
  Math.min(Date.parse(recorded_at), said_at, heard_at);

/** A check-in from the future comes from a clock that is ahead, as the call's may have been. */
const isAfter = ({ said, heard, beforeSos }: Told, call: Sign): boolean =>
  call.client_key !== beforeSos &&
  said > (said > heard ? call.said_at : Math.min(call.said_at, call.heard_at));

/**
 * The time that gives a sign its place among those that were heard of earlier. Clocks of phones are
 * wrong now and then, and a call for help leaves before older check-ins: only a check-in that was
 * both made and heard of after it may hide it, and none of a phone that knew of no call.
 */
export function signTime(told: Told, earlier: readonly Sign[]): number {
  const made = Math.min(told.said, told.heard);
  const others = earlier.filter(({ kind }) => kind !== told.kind);
  if (!others.length) return made;
  const last = Math.max(...others.map(timeOf));
  const isOpen = earlier.every((sign) => timeOf(sign) <= last);
  const mayEnd = (told.endsSos || !isOpen) && others.every((call) => isAfter(told, call));
  if (told.kind === 'check_in' && !mayEnd) return Math.min(made, last - 1);
  return made > last ? made : told.heard;
}
