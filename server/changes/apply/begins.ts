import type { DayEntry } from '../../trips/day/dayEntries';
import type { When } from '../order';
import { ANY, type Begins } from './arrange';

/** When something begins that is for a part of the day. */
export const parts = { morning: [0, 690], afternoon: [720, 1020], evening: [1050, 1410] } as const;

export function beginsOf({ at, by, part, limit }: When, { from, stop }: DayEntry): Begins {
  if (at !== undefined) return [limit === 'latest' ? 0 : at, limit === 'earliest' ? Infinity : at];
  if (by !== undefined && from !== null) return [from + by, from + by];
  if (part) return parts[part];
  // Nobody has a cooking class after dinner without having said so.
  return stop?.stop_kind === 'custom' && from === null ? [540, 1020] : ANY;
}
