import type { TripRef } from '@/records/tripAddress';

/** Whether a link opens this trip of the traveller's own, or a day of it. */
export function leadsTo({ id, type }: TripRef, href = ''): boolean {
  const [path, query] = href.split('?');
  const asked = new URLSearchParams(query);
  const isDay = asked.get('tripId') === String(id) && asked.get('tripType') === type;
  return isDay || `${path}/`.startsWith(`/user-trip/${id}/`);
}
