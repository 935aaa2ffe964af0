import { isOrdinaryWord } from '../../../planner/words/ordinaryWords';
import type { Order, Refused } from '../order';
import { orderOf } from '../orderOf';
import type { SeenPlan } from '../seenPlan';
import { isMark, isStrange, isWhat, type Token } from '../token';
import { areVerbsLast, type Language } from '../wordsOf';
import { deedOf, type Heard } from './deedOf';
import deeds from './deeds.json';

/** How likely something has to be before it is taken for what was meant. */
const [SURE, ONLY_TOLD] = [0.6, 0.8];

const codes = (said: string): Token[] =>
  said
    .split(' ')
    .filter(Boolean)
    .map((is) => ({ is, said: '' }));

/** "And the Zorblat" tells nothing: a name needs few words beside it. */
const fewest = 4;
const isNamedOnly = (part: Token[]) =>
  part.every(isMark) ||
  (part.some(isStrange) && (part.length < fewest || part.every(({ is }) => !is || is === '?')));

const isKind = (token: Token | undefined) => !!token && /^kinds?$/.test(token.is);
/** Everybody speaks of Versailles, and yet "the Versailles palace" isn't just any. */
const hasUnknown = (wish: Token[], language: Language) =>
  wish.some(
    (one, at) =>
      isStrange(one) &&
      (isKind(wish[at - 1]) || isKind(wish[at + 1]) || !isOrdinaryWord(one.said, language)),
  );

/** "Don't move the trip" leaves it, though it sounds like a move; "not before ten" is a wish. */
const isNotMeant = (deed: string, wish: Token[]) =>
  /^(?:put|swap|trip)/.test(deed) &&
  wish.some(({ is }) => is === 'not' || is === 'no') &&
  !wish.some((one) => one.case === 'before');

/** "Not before ten" is from then on, and no hour to be done by. */
const withLimit = (token: Token, _: number, all: Token[]): Token =>
  token.is === 'hour' &&
  token.case === 'before' &&
  all.some(({ is }) => is === 'not' || is === 'no')
    ? { ...token, case: 'from' }
    : token;

const verbs = 'add move drop clear swap turn begin end'.split(' ');
/** "Swap the Louvre and the Orsay" asks for something, whoever knows them. */
function isCommand(all: Token[], language: Language): boolean {
  const said = all.filter(({ is }) => is);
  return verbs.includes((areVerbsLast(language) ? said.at(-1) : said[0])?.is ?? '');
}

/** The order that words like these make of their marks: each of them needs its place. */
function made(wish: Token[], { deed }: Heard, plan: SeenPlan): Order | null {
  if (deed.startsWith('refuse '))
    return { do: 'refuse', why: deed.slice(7) as Refused, days: null };
  const said = (deeds as Record<string, string>)[deed];
  const marks = wish.map(withLimit).filter(isMark);
  // Which of two is meant, nobody can hear.
  const most = /instead|swap/.test(deed) ? 2 : 1;
  if (said === undefined || marks.filter((one) => isWhat(one) && !one.case).length > most)
    return null;
  const shifts = wish.filter(({ is }) => /^(?:earlier|later|all|each)$/.test(is));
  const found = orderOf([...marks, ...shifts, ...codes(said)], plan);
  return found && !found.unclear.length ? found.order : null;
}

/** What has more parts was pasted, and is no wish with a reason. */
const mostParts = 20;

/** The runs of parts that can be the wish: no part beside them may sound like more than an aside. */
function runsOf(asides: number[], least: number): [from: number, to: number][] {
  if (asides.length > mostParts) return [];
  const isWished = (isAside: number) => isAside <= least;
  const first = asides.findIndex(isWished);
  const last = asides.findLastIndex(isWished);
  return asides.flatMap((_, from) =>
    asides.flatMap((__, at): [number, number][] =>
      at >= Math.max(from, last) && (first < 0 || from <= first) ? [[from, at + 1]] : [],
    ),
  );
}

/**
 * What a message asks for in a way that no row knows; null where that is in doubt. Some of its parts are the
 * wish, and all others only tell something: it is read in the way that sounds most likely as a whole.
 */
export function byEar(
  parts: Token[][],
  plan: SeenPlan,
  language: Language,
  sure = SURE,
): Order[] | null {
  const all = parts.flat();
  if (all.some(({ is }) => is === 'if' || is === 'or')) return null;
  const asides = parts.map((part) => (isNamedOnly(part) ? 0 : deedOf(part, language).isTold));
  const whole = deedOf(all, language);
  const least = Math.max(sure, whole.isTold);
  const ways = runsOf(asides, least).map(([from, to]) => {
    const wish = parts.slice(from, to).flat();
    const heard = deedOf(wish, language);
    const others = [...asides.slice(0, from), ...asides.slice(to)];
    return { wish, heard, likelihood: Math.min(heard.likelihood, ...others) };
  });
  const [best] = ways
    .filter(({ heard }) => heard.deed !== 'told')
    .sort((one, other) => other.likelihood - one.likelihood);
  if (best && best.likelihood > least) {
    const { wish, heard } = best;
    const order =
      hasUnknown(wish, language) || isNotMeant(heard.deed, wish) ? null : made(wish, heard, plan);
    return order && [order];
  }
  const isAnything = all.some((one) => one.is && !isStrange(one) && !isMark(one));
  return whole.isTold > ONLY_TOLD && isAnything && !isCommand(all, language) ? [] : null;
}
