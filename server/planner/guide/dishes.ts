import kitchens from './kitchens.json';
import ownKitchens from './ownKitchens.json';
import { cityOf } from './places';
import type { Restaurant } from './places.types';

const wordsOf = (text: string) => ` ${text.toLowerCase().replace(/[^\p{L}\p{N}]+/gu, ' ')} `;

/** Whether the guide names a dish when it speaks of a restaurant, or the part of the town in which that is. */
function isKnownFor(place: Restaurant, dish: string): boolean {
  const { name, area, cuisine, summary, known_for = [] } = place;
  const [said, told] = [
    wordsOf(dish).trim(),
    wordsOf([name, area, cuisine, summary, ...known_for].join('. ')),
  ];
  return !!said && [said, `${said}s`].some((one) => told.includes(` ${one} `));
}

/** Whose kitchen that is: an Italian house with Scottish beef isn't Scottish. */
const nation = /\b(?!fish)\p{L}+(?:ish|ian|ese|ican)\b|\b(?:french|greek|thai|czech)\b/iu;

/** What people cook there themselves: thai in Bangkok, and not in Sydney. */
const ownOf = ({ id }: Restaurant): string | undefined =>
  (ownKitchens as Record<string, string>)[cityOf(id)?.country_code ?? ''];

/** The same, or whether such a kitchen has it. */
export function serves(place: Restaurant, like: string): boolean {
  const known =
    like === 'local' ? ownOf(place) : (kitchens as Record<string, string | undefined>)[like];
  if (known && new RegExp(`\\b(?:${known})\\b`, 'i').test(place.cuisine)) return true;
  if (known && nation.test(like) && nation.test(place.cuisine)) return false;
  // No kitchen is called after a steak or a goulash: the guide says where it is good.
  return !/^(?:local|light|quick|boat)$/.test(like) && isKnownFor(place, like);
}
