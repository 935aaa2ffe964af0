import { aimOf } from '../../../../src/sentences/aims/aimOf';
import type { Understood } from '../message';
import { placesAsked } from './asked';

/** "We loved the Louvre" is about the last time, and wants nothing. */
const SURE = 2;

/** "The Bernabéu for my lad", which they'll see on Monday; null where no place of the plan is named. */
export function planTold({ text, found, plan, words }: Understood): string | null {
  const [place, ...more] = placesAsked({ tokens: found.said.flat(), plan });
  const { aim, certainty } = aimOf(text);
  const isStory = aim === 'told' && certainty > SURE;
  if (place?.at === undefined || more.length || isStory) return null;
  return words.say('stands_on', { place: place.name, day: place.at + 1 });
}
