import { deviceLocale } from '@/platform/language/locale';
import { tripClock, zoneOffset } from '@/trips/timing/tripClock';
import { minutesToHHMM } from '@/trips/words/minutesToHHMM';

/** All instants are epoch milliseconds. */

export const deviceTimeZone = deviceLocale.timeZone;

/** Whether clocks there and on the phone show different times just then. */
export function differsFromDevice(
  zone: string | null | undefined,
  instant: number,
  phoneZone = deviceTimeZone(),
): boolean {
  const [there, here] = [zone, phoneZone].map((one) => zoneOffset(one, instant));
  return there !== null && here !== null && there !== here;
}

function shortNameOf(zone: string, instant: number): string | undefined {
  try {
    const format = new Intl.DateTimeFormat('en-US', { timeZone: zone, timeZoneName: 'short' });
    return format.formatToParts(instant).find(({ type }) => type === 'timeZoneName')?.value;
  } catch {
    // The phone doesn't know the zone, or no names at all.
    return undefined;
  }
}

/** "GMT+9" */
export function zoneLabel(zone: string, instant: number): string {
  const short = shortNameOf(zone, instant);
  if (short) return short;
  const offset = zoneOffset(zone, instant);
  if (offset === null) return zone;
  const [hours, minutes] = [Math.floor(Math.abs(offset) / 60), Math.abs(offset) % 60];
  const rest = minutes ? `:${String(minutes).padStart(2, '0')}` : '';
  return `GMT${offset < 0 ? '-' : '+'}${hours}${rest}`;
}

/** What the phone shows at an instant of the trip, with the days that it is ahead: "05:30 (+1)". */
export function phoneClock(
  instant: number,
  tripDate: string,
  phoneZone = deviceTimeZone(),
): string {
  const { minutes, date } = tripClock(new Date(instant), phoneZone);
  const days = Math.round((Date.parse(date) - Date.parse(tripDate)) / 86_400_000);
  const ahead = days ? ` (${days > 0 ? '+' : '−'}${Math.abs(days)})` : '';
  return minutesToHHMM(minutes) + ahead;
}
