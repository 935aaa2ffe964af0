import { tripClock } from '@/trips/timing/tripClock';
import { minutesToHHMM } from '@/trips/words/minutesToHHMM';

/** As the clock of this phone showed it then. */
export const timeOfDay = (timestamp: number): string =>
  minutesToHHMM(tripClock(new Date(timestamp)).minutes);
