import { tellAny, type Value } from '../planner/words/said';
import type { TripWords } from '../planner/words/tripWords';

interface Named {
  content: { name: Value | null };
}

/** The name of a trip or a day in its reader's language, unless the traveller has chosen another. */
export const nameFor = ({ content: { name } }: Named, words: TripWords): string | null =>
  tellAny(name, words);
