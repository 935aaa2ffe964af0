import { isOrdinaryWord } from '../../../planner/words/ordinaryWords';
import type { Order, Refused } from '../order';
import { orderOf } from '../orderOf';
import type { SeenPlan } from '../seenPlan';
import { isMark, isStrange, isWhat, type Token } from '../token';
import type { Language } from '../wordsOf';
import { deedOf } from './deedOf';
import deeds from './deeds.json';

/** How likely something has to be before it is taken for what was meant. */
const [SURE, TOLD, ONLY_TOLD] = [0.75, 0.6, 0.8];
/** "And the Zorblat" tells nothing: a name needs few words beside it. */
const fewest = 4;

const codes = (said: string): Token[] =>
  said
    .split(' ')
    .filter(Boolean)
    .map((is) => ({ is, said: '' }));

/** A mark by itself belongs to what stands beside it: "Thursday, our feet hurt, …" */
function isOnlyTold(part: Token[], language: Language): boolean {
  if (part.every(isMark) || (part.some(isStrange) && part.length < fewest)) return false;
  const { deed, likelihood } = deedOf(part, language);
  return deed === 'told' && likelihood > TOLD;
}

/** "Not before ten" is from then on, and no hour to be done by. */
const withLimit = (token: Token, _: number, all: Token[]): Token =>
  token.is === 'hour' && token.case === 'before' && all.some(({ is }) => is === 'not' || is === 'no')
    ? { ...token, case: 'from' }
    : token;

/**
 * What a message asks for in a way that no row knows; null where that is in doubt. How it sounds tells what
 * shall be done, and its marks to what: each needs a place, and a word that nobody says often may be one too.
 */
export function byEar(
  parts: Token[][],
  plan: SeenPlan,
  language: Language,
  sure = SURE,
): Order[] | null {
  if (parts.flat().some(({ is }) => is === 'if' || is === 'or')) return null;
  const wish = parts.filter((part) => !isOnlyTold(part, language)).flat();
  if (!wish.length) return [];
  const { deed, likelihood } = deedOf(wish, language);
  if (deed === 'told' && likelihood > ONLY_TOLD) return [];
  const isUnknown = (one: Token) => isStrange(one) && !isOrdinaryWord(one.said, language);
  if (likelihood < sure || wish.some(isUnknown)) return null;
  if (deed.startsWith('refuse '))
    return [{ do: 'refuse', why: deed.slice(7) as Refused, days: null }];
  const verbs = (deeds as Record<string, string>)[deed];
  const marks = wish.map(withLimit).filter(isMark);
  // Which of two is meant, nobody can hear.
  const most = /instead|swap/.test(deed) ? 2 : 1;
  if (verbs === undefined || marks.filter((one) => isWhat(one) && !one.case).length > most)
    return null;
  const made = orderOf([...marks, ...codes(verbs)], plan);
  return made && !made.unclear.length ? [made.order] : null;
}
