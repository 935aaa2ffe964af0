import type { CallsForHelp } from '../../src/records/trip';
import type { Sign } from './watching';

/** Of signs as they were made. A call that has ended never stands again. */
export function callsIn(signs: readonly Sign[]): CallsForHelp {
  const calls: Record<string, boolean> = {};
  for (const { kind, client_key: key, ends = Object.keys(calls) } of signs)
    if (kind === 'sos') calls[key] ??= true;
    else for (const ended of ends) calls[ended] = false;
  return calls;
}

/** The one that counts: the last call for help that stands, or else the last check-in. */
export function newestSign(signs: readonly Sign[]): Sign | undefined {
  const stands = callsIn(signs);
  return (
    signs.findLast(({ client_key }) => stands[client_key]) ??
    signs.findLast(({ kind }) => kind === 'check_in')
  );
}
