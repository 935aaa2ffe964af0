import type { Days, Part, What } from '../order';
import { ownOf, says, type Token } from '../token';
import { onlyThatMany } from './onlySoMany';
import type { Told } from './whatsOf';
import type { Hour } from './when';
import { HOUR, isOpenDay, partOf, type Making } from './wishMarks';
import type { Wish } from './wishesOf';

/** "Two sights are enough on Friday", and not "skip two things", or "one thing from Friday to Thursday" */
function mostOf({ message }: Told): number | undefined {
  const picked = message.flatMap(({ is, value }) => (is === 'pick' ? (value as What[]) : []));
  const counts = picked.flatMap((one) =>
    typeof one === 'object' && 'kind' in one && one.kind === 'stop' ? (one.count ?? []) : [],
  );
  // "Cut Thursday down to three sights", and not "take one thing off Thursday"
  const isDownTo = message.some(({ is }, at) => is === 'pick' && message[at - 1]?.is === 'to');
  const isOther = !isDownTo && says(message, 'drop', 'less', 'busy', 'move', 'from', 'free', 'out');
  // "One thing less on Saturday"
  const isLess = message.some(
    ({ is }, at) => is === 'pick' && /^(?:less|ease)$/.test(message[at + 1]?.is ?? ''),
  );
  return onlyThatMany(message) ?? (isOther || isLess ? undefined : counts[0]);
}

/** "Could one thing from Monday go to Tuesday?": the other day that is named, and none where several are. */
function givenTo({ message }: Told, days: Days): number[] | undefined {
  if (!says(message, 'pick') || !says(message, 'from', 'move')) return undefined;
  const others = message
    .flatMap(({ is, value }) => (is === 'days' ? [value as number[]] : []))
    .filter((one) => one.join() !== days?.join());
  return others.length === 1 && others[0]!.length === 1 ? others[0] : undefined;
}

/** "Wednesday morning", of which only the day was heard. */
export function partBeside({ has: { on = [] } }: Wish, { message }: Told): Part | undefined {
  const [day, ...more] = on;
  if (typeof day !== 'number' || more.length) return undefined;
  const beside = [message[day + 1], message[day - 1]].find((one) => one?.is === 'part');
  // "Day 3 looks a bit thin in the afternoon"
  const [part, ...others] = ownOf(message).filter(({ is }) => is === 'part');
  const isThin = message[day + 1]?.is === 'is' && says(message, 'full') && !others.length;
  return (beside ?? (isThin ? part : undefined))?.value as Part | undefined;
}

/** "One quiet day", "a day with less walking", and not "each day" */
function isADay({ message }: Told): boolean {
  if (says(message, 'each', 'all')) return false;
  const at = message.findIndex(({ is }) => is === 'day');
  const isOne = ({ is, isA, value }: Token) =>
    isA || (is === 'hour' && (value as Hour).at === HOUR) || (is === 'span' && value === 1);
  return at < 0
    ? message.some(({ is, value }) => is === 'span' && value === 1)
    : message.slice(Math.max(0, at - 2), at + 1).some(isOne);
}

/** "Monday is too much, move something to Thursday": that has room for more. */
function isOtherDay({ has: { on = [] } }: Wish, { message }: Told): boolean {
  const busy = message.findIndex(({ is }) => is === 'busy');
  const first = message.findIndex(({ is }) => is === 'days');
  return says(message, 'move') && busy >= 0 && typeof on[0] === 'number' && on[0] !== first;
}

/** "The last day's a bit empty, move something from Saturday to it" */
function takenFrom({ message }: Told): number[] | null {
  const own = ownOf(message).filter(({ is }) => is !== '-');
  const from = own.findIndex(({ is }, at) => is === 'from' && own[at + 1]?.is === 'days');
  const days = from < 0 ? [] : (own[from + 1]!.value as number[]);
  return says(own, 'move', 'put') && days.length === 1 ? days : null;
}

/** A day shall be calmer or fuller, cheaper, drier or with less to walk. */
export const easeOrder: Making = (wish, days, told) => {
  const [, heard = ''] = wish.deed.split(' ');
  // "Tuesday is too much, my mother walks with a stick": the stick is only the reason.
  const isTooMuch = says(told.message, 'busy') && !says(told.message, 'walk', 'foot');
  // "Wednesday is too rushed" wants nothing more there.
  const isFuller = says(told.message, 'full', 'more', 'add', 'put') || isOtherDay(wish, told);
  const isCalmer = isTooMuch && (heard === 'walk' || (heard === 'full' && !isFuller));
  const like = isCalmer ? 'calm' : heard;
  const from = like === 'full' ? takenFrom(told) : null;
  if (from && days?.length === 1 && !days.includes(from[0]!))
    return { do: 'ease', like: 'calm', days: from, to: days };
  const part = partOf(wish) ?? (like === 'walk' ? undefined : partBeside(wish, told));
  const to = like === 'calm' ? givenTo(told, days) : undefined;
  const most = like === 'calm' && !to ? mostOf(told) : undefined;
  const own = { ...(part && { part }), ...(most && { most }), ...(to && { to }) };
  // "One quiet day in Florence"
  const isOneDay = !!days?.[1] && isOpenDay(wish, days, told) && isADay(told);
  return {
    do: 'ease',
    days,
    like: like as 'calm',
    ...own,
    ...(isOneDay && { isOnce: true as const }),
  };
};
