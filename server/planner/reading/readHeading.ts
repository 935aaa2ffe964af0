import { wordsOf } from '../words/lexicon';
import type { Heading } from './wish.types';

const opposite = { north: 'south', south: 'north', east: 'west', west: 'east' } as const;

/** "Von Nord nach Süd": little stands between the two. */
const ways = (['north', 'south', 'east', 'west'] as const).map((to) => ({
  to,
  pattern: new RegExp(`${wordsOf(opposite[to])}[^,.;。、]{1,12}?${wordsOf(to)}`, 'u'),
}));

/** Where a trip leads that goes from one end of a country to the other. */
export const readHeading = (text: string): Heading | null =>
  ways.find(({ pattern }) => pattern.test(text))?.to ?? null;
