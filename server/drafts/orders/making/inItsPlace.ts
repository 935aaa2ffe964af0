import type { Step } from '../net/listen';
import type { NamedPlace } from '../placeNames';
import { isMark, isSight, says, type Token } from '../token';

/** "Drop the Vatican": what has just gone; -1 where that isn't all. */
const goneIn = (around: Token[]): number =>
  around.length === 2 && around[0]!.is === '=drop' && around[1]!.is === 'place' ? 1 : -1;

/** "Is the castle open on Sunday?", and then "let's do the castle on Sunday instead" */
function isSame({ is, value, isA }: Token, old: Token): boolean {
  const { key, kinds } = old.value as NamedPlace;
  return is === 'place'
    ? (value as NamedPlace).key === key
    : !isA && kinds.includes(value as string);
}

/** "Is Arthur's Seat doable with a child?": the one place of a question, of which nothing has come yet. */
function askedIn(around: Token[]): number {
  const isAsked = around[0]?.is === '=stay' || says(around, 'ask', 'askFirst');
  const [at, ...more] = around.flatMap(({ is }, index) => (is === 'place' ? index : []));
  return isAsked && at !== undefined && !more.length ? at : -1;
}

/**
 * "The Borghese Gallery in its place", "no, let's go to the zoo on Sunday instead": instead of what was spoken of last. Null
 * where more is said than that.
 */
export function inItsPlace(message: Token[]): Step[] | null {
  const since = message.findLastIndex(({ is }) => is === '|');
  const [around, own] = [message.slice(0, Math.max(0, since)), message.slice(since + 1)];
  const [gone, asked] = [goneIn(around), askedIn(around)];
  const [what, ...more] = own.filter(isMark).filter(({ is }) => asked < 0 || is !== 'days');
  const isOnly = !!what && !more.length && (asked < 0 ? what.is === 'place' : isSight(what));
  const isOther = says(own, 'rather') || (asked >= 0 && says(own, 'instead'));
  const isCorrected = asked < 0 && says(own, 'no');
  // "Versailles instead of Montmartre": that goes, and doesn't come.
  const words = own.filter(({ is }) => is !== '-');
  const isOld = !!what && words[words.indexOf(what) - 1]?.is === 'instead';
  const old = Math.max(gone, asked);
  if (
    old < 0 ||
    !isOnly ||
    !isOther ||
    isOld ||
    isCorrected ||
    says(own, 'not', 'drop', 'keep', '??')
  )
    return null;
  if (isSame(what, message[old]!)) return null;
  const day = message.findIndex(({ is }, at) => at > since && is === 'days');
  return ['put', message.indexOf(what), 'instead', old, ...(day < 0 ? [] : ['on', day])];
}
