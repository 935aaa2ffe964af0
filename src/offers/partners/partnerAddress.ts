import { type Position, mapPositionOf } from '@/trips/facts/position';

/** Joined as they come: what travellers have typed has to be encoded before. */
export function addressWith(page: string, query: Record<string, string | number | null>): string {
  const parts = Object.entries(query).flatMap(([name, value]) =>
    value === null || value === '' ? [] : [`${name}=${value}`],
  );
  return `${page}?${parts.join('&')}`;
}

/** "06/01/2025" for "2025-06-01". */
export const monthFirst = (date: string, sign = '/'): string =>
  /^\d{4}-\d\d-\d\d$/.test(date)
    ? [date.slice(5, 7), date.slice(8), date.slice(0, 4)].join(sign)
    : encodeURIComponent(date);

/** "1000AM" for "10:00", "105PM" for "13:05". */
export function twelveHourTime(time: string): string {
  const [hours, minutes] = time.split(':');
  return `${Number(hours) % 12 || 12}${minutes}${Number(hours) < 12 ? 'AM' : 'PM'}`;
}

/** Latitude and longitude to about a metre; null for what is no place on earth. */
export function shortPosition(position: Position | null | undefined): [number, number] | null {
  const place = mapPositionOf(position);
  return place && [Number(place.latitude.toFixed(5)), Number(place.longitude.toFixed(5))];
}
