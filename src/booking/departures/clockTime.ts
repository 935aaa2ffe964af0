import { minutesToHHMM } from '@/trips/words/minutesToHHMM';

/** "14:05" on the phone's clock. */
export function clockTime(time: string): string {
  const at = new Date(time);
  return minutesToHHMM(at.getHours() * 60 + at.getMinutes());
}
