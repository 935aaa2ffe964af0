import { knownPlace } from '../../../trips/hours/stopEntries';
import type { FoundPlace } from '../../../planner/reading/ownPlan/ownPlan.types';
import { patternsOf } from '../words/changeWords';
import { visitsOf, type Plan } from '../plan';
import { callWords, kindWordsOf } from '../words/sightsMeant';
import { signFor } from './markPlaces';
import type { Code } from './orderWords';

const article = "(?:the|that|das|die|den|der|dem|zum|zur|ins|le|la|l'|au|el|al|del) ?";
const words = [...callWords, 'towers', 'cathedrals'] as const;
const patternsWith = (before: string, after: string) =>
  words.map((word) => [word, new RegExp(`${before}${patternsOf(word)}${after}`, 'gu')] as const);
const patterns = patternsWith(`(?<!\\p{L})${article}`, '(?! (?:of|von|de|du|del) )');
/** Without an article it is a name's beginning or end, or stands alone. */
const withoutArticle = patternsWith('(?<=^|[\\s,、の])', '(?! ?\\p{Co})');

/** "The castle", where the plan has only one, with the sign of that place. */
export function markCalled(text: string, plan: Plan, places: FoundPlace[], code: Code): string {
  const sights = plan.days.flatMap(visitsOf).flatMap((stop) => {
    const found = knownPlace(stop);
    return found?.type === 'sight' ? [found] : [];
  });
  // "城はやめて水族館に": beside another place, it is the one that stands in the plan.
  const own = code === 'ja' || code === 'ko' ? withoutArticle : patterns;
  return own
    .reduce((rest, [word, pattern]) => {
      if (rest.search(pattern) < 0) return rest;
      const [one, other] = sights.filter(({ place }) => kindWordsOf(place).includes(word));
      return one && !other ? rest.replace(pattern, ` ${signFor(one, places)} `) : rest;
    }, text)
    .replace(/\s+/g, ' ');
}
