import { languagesOf } from '../languages';
import { hear } from '../understand';
import type { Aim } from './aimOf';

/** What the words alone say, however a request sounds like something else. Null where they leave it open. */
export function plainAim(request: string, heard: Aim): Aim | null {
  const { text } = hear(request);
  const says = (...names: string[]) =>
    languagesOf(text).some(({ list }) => names.every((name) => list(name).test(text)));
  // "Hopefully it won't rain on Tuesday"
  if (says('hopedWeather')) return 'told';
  // "Will four days do for Lisbon?"
  if (heard === 'trip' && says('span', 'isEnough')) return 'other';
  // "Somewhere cheaper for dinner" measures by what is planned, and "… near here" doesn't.
  const isAsked = says('near') || says('comparesPrices');
  if (heard !== 'told' && says('cheaper', 'meals') && !isAsked) return 'change';
  return null;
}
