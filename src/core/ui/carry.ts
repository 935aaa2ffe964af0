import { clock } from '@/platform/clock/clock';

const KEPT = 20;
const carried = new Map<string, unknown>();
let count = 0;

/**
 * Long lists travel to the next screen in memory, and the address holds only this key. After a new
 * start nothing is found under it: the screen then loads for itself or goes back.
 */
export function carry(value: unknown): string {
  const key = `${clock.now().toString(36)}-${++count}`;
  carried.set(key, value);
  if (carried.size > KEPT) carried.delete(carried.keys().next().value!);
  return key;
}

export const carriedValue = <T>(key: string | undefined): T | undefined =>
  key === undefined ? undefined : (carried.get(key) as T | undefined);
