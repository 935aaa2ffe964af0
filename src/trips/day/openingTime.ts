import type { TripStop } from '@/records/trip';

/** When the stop first opens on its day, as "09:30". */
export function openingTimeOf(stop: TripStop & { first_opening_time?: unknown }): string | null {
  const time = stop.first_opening_time;
  return typeof time === 'string' && /^([01]\d|2[0-3]):[0-5]\d$/.test(time) ? time : null;
}
