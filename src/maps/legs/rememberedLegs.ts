import { mergeRoadLegs } from './knownLegs';
import type { RouteSegment } from './route.types';

const MOST_LEGS = 64;
const MOST_DAYS = 12;

/** The least recently written day stands first. */
const days = new Map<string, RouteSegment[]>();

/**
 * The legs that were shown for a day, until the app ends: when its stops change, the legs between
 * those that stayed need not be asked for again.
 */
export const rememberedLegs = {
  get: (day: string): RouteSegment[] => days.get(day) ?? [],
  add(day: string, ...legs: RouteSegment[][]): void {
    const merged = mergeRoadLegs(...legs);
    days.delete(day);
    if (merged.length) days.set(day, merged.slice(0, MOST_LEGS));
    for (const oldest of days.keys()) {
      if (days.size <= MOST_DAYS) break;
      days.delete(oldest);
    }
  },
  clear(prefix = ''): void {
    for (const day of [...days.keys()]) if (day.startsWith(prefix)) days.delete(day);
  },
};
