import { kilometres, type Position } from '../guide/distance';
import links from './links.json';

export interface Journey {
  mode: 'train' | 'plane' | 'car' | 'bus' | 'boat';
  /** From centre to centre, with the time at the airport. */
  minutes: number;
  km: number;
  /** The time is an estimate from the distance. */
  guessed: boolean;
}

interface End extends Position {
  name: string;
}

const known = new Map(
  (links as [string, string, string, number][]).flatMap(([from, to, mode, minutes]) => [
    [`${from}>${to}`, { mode: mode as Journey['mode'], minutes }],
    [`${to}>${from}`, { mode: mode as Journey['mode'], minutes }],
  ]),
);

/** How one gets from town to town, and how long it takes. */
export function journeyBetween(from: End, to: End): Journey {
  const km = Math.round(kilometres(from, to));
  const link = known.get(`${from.name}>${to.name}`);
  if (link) return { ...link, km, guessed: false };
  if (km < 350) return { mode: 'train', minutes: 30 + Math.round(km * 0.9), km, guessed: true };
  return { mode: 'plane', minutes: 210 + Math.round(km / 13), km, guessed: true };
}
