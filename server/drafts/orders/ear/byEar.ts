import type { Order, Refused } from '../order';
import { orderOf } from '../orderOf';
import type { SeenPlan } from '../seenPlan';
import { isMark, isStrange, isWhat, type Token } from '../token';
import type { Language } from '../wordsOf';
import { deedOf } from './deedOf';
import deeds from './deeds.json';

/** So far ahead of all else, what is heard is taken for what was meant. */
const [SURE, SURELY_TOLD] = [1.5, 1];

const codes = (said: string): Token[] =>
  said
    .split(' ')
    .filter(Boolean)
    .map((is) => ({ is, said: '' }));

/** A mark by itself belongs to what stands beside it: "Thursday, our feet hurt, …" */
const isToldOnly = (part: Token[], language: Language) => {
  if (part.every(isMark)) return false;
  const { deed, ahead } = deedOf(part, language);
  return deed === 'told' && ahead > SURELY_TOLD;
};

/**
 * What a message asks for of which each word of the wish is known, though not this way to say it; null where
 * that is in doubt. It says what shall be done, and the marks say to what: each of them needs its place.
 */
export function byEar(parts: Token[][], plan: SeenPlan, language: Language): Order[] | null {
  const whole = deedOf(parts.flat(), language);
  if (whole.deed === 'told') return whole.ahead > SURE ? [] : null;
  const wishes = parts.filter((part) => !isToldOnly(part, language));
  const wish = wishes.flat();
  const { deed, ahead } = deedOf(wish, language);
  if (!wish.length || wish.some(isStrange) || ahead < SURE) return null;
  if (deed.startsWith('refuse ')) return [{ do: 'refuse', why: deed.slice(7) as Refused, days: null }];
  const verbs = deeds[deed as keyof typeof deeds];
  const marks = wish.filter(isMark);
  // Which of two is meant, nobody can hear.
  const most = /instead|swap/.test(deed) ? 2 : 1;
  if (verbs === undefined || marks.filter((one) => isWhat(one) && !one.case).length > most) return null;
  const made = orderOf([...marks, ...codes(verbs)], plan);
  return made && !made.unclear.length ? [made.order] : null;
}
