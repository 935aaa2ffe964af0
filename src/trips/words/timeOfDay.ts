import { minutesToHHMM } from './minutesToHHMM';

/** "14:05", as the clock of this phone showed it then. */
export function timeOfDay(time: Date | number | string): string {
  const at = new Date(time);
  return minutesToHHMM(at.getHours() * 60 + at.getMinutes());
}
