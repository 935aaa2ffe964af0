import type { CityRecord } from './places.types';
import { findNamed } from './readPlaces';

/** One of the cities that the guide knows, by its name in any of the languages; an address may follow it. */
export function findCity(text: string): CityRecord | null {
  for (const part of [text, ...text.split(/[,،、]/)]) {
    const found = findNamed(part);
    if (found?.type === 'city') return found.city;
  }
  return null;
}
