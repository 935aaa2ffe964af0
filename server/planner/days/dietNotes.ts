import { cooksFor } from '../guide/diets';
import { isFood, type Diet } from '../words/lexicon';
import { say, type Said } from '../words/said';
import type { DayPlace } from './dayTask.types';
import type { Entry } from './entry.types';

/** What to say before one orders, each thing once. */
export function dietNotes(diets: Diet[] = []): Said[] {
  const food = diets.includes('allergy') ? 'allergy' : 'food';
  // Nobody is served a drink unasked.
  const eaten = diets.filter((diet) => diet !== 'alcohol');
  const kinds = new Set(eaten.map((diet) => (isFood(diet) ? food : diet)));
  return [...kinds].map((kind) => say(`diet_${kind}`));
}

export const isDietNote = (entry: Entry): boolean =>
  entry.is === 'note' && entry.said.every(({ say: key }) => key.startsWith('diet_'));

/** Whether a day sends people to a table for which the guide can't vouch. */
export const needsAsking = (what: DayPlace, diets: Diet[] = []) =>
  what.type === 'restaurant'
    ? !cooksFor(what.place, diets)
    : 'place' in what && 'food' in what.place;
