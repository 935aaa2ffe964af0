import climate from './climate.json';
import type { CityRecord } from './places.types';

/** What to have on, by the usual degrees of a day. */
const clothes = [
  [12, 'pack_warm'],
  [20, 'pack_jacket'],
  [27, 'pack_light'],
  [Infinity, 'pack_summer'],
] as const;

/** The text that says what to pack for a month there. */
export function clothesFor(city: Pick<CityRecord, 'city'>, month: number) {
  const usual = usualDegrees(city, month);
  return usual === null ? null : clothes.find(([warm]) => usual < warm)![1];
}

/** The highest degrees of a usual day in a month, from 1. */
export const usualDegrees = ({ city }: Pick<CityRecord, 'city'>, month: number): number | null =>
  (climate as Record<string, number[] | undefined>)[city]?.[month - 1] ?? null;
