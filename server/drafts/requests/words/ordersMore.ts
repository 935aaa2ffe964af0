import { has, languagesOf } from '../../../planner/words/lexicon';
import { asks } from './changeWords';
import { saysUnknown } from '../reading/isPartOfName';
import { partsOf } from './readRequests';
import { countOfKind } from './stopNumbered';

const whens = ['later', 'earlier', 'move', 'before', 'after', 'atFirst', 'state'] as const;

/** What a day may well hold twice, other than a cathedral. */
const ofMany = ['museums', 'gardens', 'parks', 'markets', 'viewpoints'] as const;
const hasNoArticles = /[\p{Script=Han}\p{Script=Hiragana}\p{Script=Hangul}\p{Script=Arabic}]/u;

/** "I'd like a museum after lunch", "午饭后想去花园": one more, and not the one that is planned. */
export const addsOne = (plain: string): boolean =>
  (asks(plain, 'add', 'more', 'wish') && asks(plain, 'one')) ||
  (asks(plain, 'wish') &&
    asks(plain, 'lunch', 'dinner') &&
    hasNoArticles.test(plain) &&
    asks(plain, ...ofMany));

/** "Focus on local food", "地元の料理を中心に": there is nothing else that it could ask for. */
function isShort(plain: string): boolean {
  const isSpaced = /^[\p{Script=Latin}\p{Script=Arabic}]/u.test(plain);
  const isLong = isSpaced ? plain.split(' ').length > 5 : plain.length > 11;
  // "성당은 하루에 하나만" is as many as there shall be.
  if (hasNoArticles.test(plain) && asks(plain, 'just')) return false;
  // "Three churches in two days" counts them, and adding one wouldn't be that many.
  if ((countOfKind(plain) ?? 1) > 1) return false;
  const isBare = !saysUnknown(plain, languagesOf(plain)[0]!);
  return !isLong && isBare && !has(plain, 'seen') && !asks(plain, ...whens);
}

/**
 * Whether more is asked for of what `isNamed` finds. "The kids are tired, cut the tour" only tells of
 * them, and asks for nothing to do with children.
 */
export const ordersMore = (plain: string, isNamed: (part: string) => boolean): boolean =>
  // "First the castle and then something to eat" is an order of the day.
  !(asks(plain, 'atFirst') && asks(plain, 'then')) &&
  partsOf(plain).some((part) => {
    if (!isNamed(part) || asks(part, 'remove', 'keep')) return false;
    if (isShort(plain) || asks(part, 'more', 'something')) return true;
    // "The children want to see the lake"
    if (asks(part, 'family_friendly')) return false;
    // "Put a market on day 2", and not "put the market first"
    const isPut = asks(part, 'move') && asks(part, 'one');
    return isPut || asks(part, 'add', 'other', 'replace', 'change', 'wish');
  });
