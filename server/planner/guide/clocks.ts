import { kilometres, type Position } from './distance';
import type { DayFrame } from './openHours';
import zones from './zones.json';

type Clock = [zone: string, lat: number, lng: number];

/** By whose clocks a town goes: those of its country, or of the nearest large town there. */
export function zoneAt(town: Position & { country_code: string }): string | null {
  const known = (zones as unknown as Record<string, string | Clock[]>)[town.country_code];
  if (typeof known !== 'object') return known ?? null;
  const away = ([, lat, lng]: Clock) => kilometres(town, { lat, lng });
  return known.reduce((a, b) => (away(b) < away(a) ? b : a))[0];
}

/** Hours that the clocks of a zone are ahead of UTC. */
export function clockOffset(timeZone: string, at: Date): number {
  const parts = new Intl.DateTimeFormat('en-GB', {
    timeZone,
    hour: 'numeric',
    minute: 'numeric',
    day: 'numeric',
    hourCycle: 'h23',
  }).formatToParts(at);
  const value = (type: string) => Number(parts.find((part) => part.type === type)?.value);
  const hours = value('hour') - at.getUTCHours() + value('minute') / 60;
  const days = value('day') - at.getUTCDate();
  // The last of a month is the day before the first.
  return hours + 24 * (Math.abs(days) > 1 ? -Math.sign(days) : days);
}

/** Minutes that clocks in one zone are ahead of those in another on a day. */
export function clocksAhead(there: string, here: string, { date, monthDay }: DayFrame): number {
  const noon = new Date(`${date ?? `2025-${monthDay}`}T12:00Z`);
  return Math.round((clockOffset(there, noon) - clockOffset(here, noon)) * 60);
}
