import type { Place } from '@/records/trip';

type Stop = Place | null | undefined;

/**
 * The name of a stop that stays when it moves, is fetched again or is saved: "d:" and a destination
 * id, "c:" and the id of a traveller's own place, or "c:p-" and a client key while that waits.
 */
export function stopKeyOf(stop: Stop): string | null {
  if (!stop) return null;
  if (typeof stop.stop_key === 'string' && stop.stop_key) return stop.stop_key;
  const id = typeof stop.id === 'string' && /^[0-9]+$/.test(stop.id) ? Number(stop.id) : stop.id;
  return Number.isInteger(id) ? `d:${id}` : null;
}

/** A planned destination, as opposed to a place that the traveller added. */
export const isDestinationStop = (stop: Stop): boolean => !!stopKeyOf(stop)?.startsWith('d:');

export function destinationIdOf(stop: Stop): number | null {
  const id = /^d:([0-9]+)$/.exec(stopKeyOf(stop) ?? '');
  return id && Number(id[1]);
}

/** A place that the traveller added, saved or still waiting. */
export const isOwnPlace = (stop: Stop): boolean =>
  stop?.stop_kind === 'custom' || !!stopKeyOf(stop)?.startsWith('c:');
