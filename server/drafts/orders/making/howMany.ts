import type { Order, What } from '../order';
import { says, type Token, ownOf } from '../token';
import type { Hour } from './when';

type Drop = Extract<Order, { do: 'drop' }>;
type Kind = Extract<What, { kind: string }>;

/** What goes where only that stays: of "one church is enough", the other churches. */
export function allBut({ what, but = [] }: Pick<Drop, 'what' | 'but'>): What[] {
  const kinds = but.flatMap((one): What[] =>
    typeof one === 'object' && 'kind' in one && one.count && one.kind !== 'stop'
      ? [{ kind: one.kind }]
      : [],
  );
  return what.includes('all') && kinds.length && kinds.length === but.length ? kinds : what;
}

/** "Take one out", "bin two of them" */
export function countLess(message: Token[]): number | undefined {
  // "One fewer museum", "that's two too many": a number that counts nothing by itself has been taken for an hour.
  const counted = message.findIndex(
    ({ is }, at) => is === 'less' && /^(?:kinds?|[.,])$/.test(message[at + 1]?.is ?? '.'),
  );
  const { is: before, value } = message[counted - 1] ?? {};
  if (before === 'hour' && !(value as Hour).isExact) return (value as Hour).at / 60;
  const isOut = (said: string) => message.some((one) => one.is === 'drop' && one.said === said);
  const less = message.find(({ is, value, said }) => is === 'less' && (!!value || isOut(said)));
  return less && ((less.value as number | undefined) ?? 1);
}

/** "One is enough", "keep just two", "one church is plenty" */
function enoughIn(message: Token[]): number | undefined {
  const words = message.filter(({ is }) => is !== '-' && is !== 'unit');
  const [one] = words.flatMap(({ is, value }, at) => {
    if (words[at + 1]?.is !== 'only') return [];
    const [picked] = is === 'pick' ? (value as What[]) : [];
    return is === 'number' ? (value as number) : ((picked as Kind | undefined)?.count ?? []);
  });
  return one;
}

/** "Too many museums, one is enough": all but that one, however many would go by themselves. */
export function butEnough(what: What[], message: Token[]): What[] {
  const [one, ...more] = what;
  // "One a day" is another matter.
  const count = says(message, 'each') ? undefined : enoughIn(message);
  return count && !more.length && typeof one === 'object' && 'kind' in one && one.kind !== 'stop'
    ? [{ kind: one.kind, count }]
    : [];
}

/** "One museum a day", "par jour", and in Chinese before it */
function isOfEachDay(words: Token[], at: number): boolean {
  const isEach = (one?: Token) => one?.is === 'each' || (one?.is === 'span' && one.value === 1);
  const [next, second] = words.slice(at + 1);
  const isPer = /^(?:for|to|\?)$/.test(next?.is ?? '') && second?.is === 'day';
  return isPer || [next, second, words[at - 1]].some(isEach);
}

/** "Two museums on Friday are too many", and not "two museums less" */
const isTooMuch = (words: Token[], at: number): boolean =>
  words[at + 1]?.is !== 'less' && says(words.slice(at), 'busy', 'less');

/**
 * How many of a kind shall go, where a message counts those that it has or may have: "one of the two museums", "one
 * museum a day", "two museums are too many".
 */
export function fewerOf(what: Kind, message: Token[]): Kind {
  const { kind, count } = what;
  const words = message.filter(({ is }) => is !== '-');
  const at = words.findLastIndex(({ is, value }) =>
    is === 'pick'
      ? (value as What[]).some((one) => JSON.stringify(one) === JSON.stringify(what))
      : value === kind && is === (count === 1 ? 'kind' : 'kinds'),
  );
  if (at < 0 || kind === 'stop') return what;
  const own = ownOf(words);
  const before = words.slice(0, at);
  const last = before.at(-1);
  // "Uno de los dos museos", "eins der beiden Museen", or the last message has left out one of them
  const isOneOf =
    words[at]!.isA || last?.is === '=one' || (!!last?.isA && /^(?:from|both)$/.test(last.is));
  if (count !== 1 && isOneOf) return { kind, count: 1 };
  if (!count) return what;
  if (says(own, 'drop') && !says(own, 'rest')) return what;
  if (count > 1 && (isTooMuch(words, at) || says(before.slice(-2), 'not', 'no')))
    return says(own, 'days') ? { kind, count: 1 } : { kind, over: count - 1 };
  const isMost = isOfEachDay(words, at) || (says(before, 'only') && !says(own, 'less'));
  return isMost ? { kind, over: count } : what;
}
