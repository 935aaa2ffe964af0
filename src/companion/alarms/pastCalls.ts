import { clock } from '@/platform/clock/clock';
import { notices } from '@/platform/notices/notices';
import { localToday } from '@/trips/facts/tripDates';

/** So long after midnight, the evening isn't over. */
const NIGHT_MS = 4 * 3_600_000;

/** Whether a notice that has rung at `rangAt` called to a stop of a day that is over. */
export const isPast = (rangAt: unknown): boolean =>
  typeof rangAt === 'number' &&
  localToday(new Date(rangAt)) < localToday(new Date(clock.now() - NIGHT_MS));

/** Who comes back to the phone finds the calls of today there, and no others. */
export const clearPastCalls = (): Promise<void> =>
  notices.dismiss(({ ringsAt }) => isPast(ringsAt));
