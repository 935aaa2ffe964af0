import { clock } from '@/platform/clock/clock';
import { tripClock } from '@/trips/timing/tripClock';
import { useNow } from '@/trips/timing/useNow';

/** The hour on the clocks of a place, from 0 to 23, for as long as the page is open. */
export const useHourThere = (zone: string | null | undefined): number =>
  useNow(() => Math.floor(tripClock(clock.today(), zone).minutes / 60));
