import type { Place } from '../../../src/records/trip';
import type { TripWords } from './tripWords';

/** A place as its reader calls it: towns have names in each language, and sights keep theirs. */
export function calledIn<P>(place: P, words: TripWords): P {
  const { types, en_name } = (typeof place === 'object' && place ? place : {}) as Partial<Place>;
  return types?.includes('locality') && en_name ? { ...place, name: words.place(en_name) } : place;
}
