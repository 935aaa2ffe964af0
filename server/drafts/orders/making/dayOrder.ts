import { isOnce } from './freeOrder';
import type { Days } from '../order';
import { says, ownOf } from '../token';
import type { Told } from './whatsOf';
import { hourAt, type Hour } from './when';
import { hourOf, isOpenDay, shiftOf, valueAt, type Making } from './wishMarks';
import type { Wish } from './wishesOf';

/** Between them, a day begins late. */
const LATE = [540, 720] as const;

/** "A lie-in on Tuesday, eleven is early enough" */
function morningSaid({ message }: Told): number | undefined {
  const own = ownOf(message);
  const [hour, more] = own.flatMap(({ is, value }) => (is === 'hour' ? [value as Hour] : []));
  const at = hour && !more ? hourAt(hour, 'begin') : 0;
  return at > LATE[0] && at <= LATE[1] ? at : undefined;
}

/** "Start later", "finish an hour earlier" */
export const edgeOrder: Making = (wish, days, told) => {
  const [edge, how] = wish.deed.split(' ') as ['begin' | 'end', string | undefined];
  const isOpen = how === 'later' && edge === 'begin' && valueAt(wish, 'what', told) === undefined;
  const begins = isOpen ? morningSaid(told) : undefined;
  if (begins !== undefined) return { do: 'day', days, begins, isNotBefore: true };
  return {
    do: 'day',
    days,
    edge,
    ...(!isOpen && { by: shiftOf(wish, told, 'what') }),
    ...(isOpenDay(wish, days, told) && isOnce(told) && { isOnce: true }),
  };
};

/** "Done by six" */
export const endOrder: Making = (wish, days, told) => {
  const hour = hourOf(wish, 'what', told);
  const isGoing = days?.length === 1 && days[0] === told.plan.days.length - 1;
  return hour ? { do: 'day', days, ends: hourAt(hour, isGoing ? 'visit' : 'end') } : null;
};

/** "Nothing before ten", "sleep in till ten": a day that begins later needn't change. */
function isAtLeast({ has }: Wish, { message }: Told): boolean {
  const at = has.what?.find((step) => typeof step === 'number') as number;
  return (
    says(message, 'late') ||
    // "Ten o'clock, except on Saturday": nobody lands earlier for that.
    !!has.on?.includes('not') ||
    ['before', 'until', '<before'].some((is) =>
      [message[at - 1], message[at + 1]].some((one) => one?.is === is),
    )
  );
}

/** "El jueves salimos a las dos": who leaves at noon or later on the last day begins nothing then. */
function isWayHome(days: Days, hour: Hour, { message, plan }: Told): boolean {
  const own = ownOf(message);
  const isLast = days?.length === 1 && days[0] === plan.days.length - 1;
  return isLast && says(own, 'leave') && hourAt(hour, 'visit') >= LATE[1];
}

/** "Start at ten" */
export const beginOrder: Making = (wish, days, told) => {
  const hour = hourOf(wish, 'what', told);
  if (!hour) return null;
  if (isWayHome(days, hour, told)) return endOrder(wish, days, told);
  // "Our train to Prague gets in at noon, so nothing before one"
  const town = told.message.find(({ is }) => is === 'town')?.value;
  const all = [...told.plan.days.keys()].filter((at) => told.plan.days[at]!.town === town);
  const [there, ...rest] = all;
  // "Everything in Venice at ten": but for the day on which they come there.
  const later = rest.length && says(told.message, 'all', 'each') ? rest : undefined;
  return {
    do: 'day',
    days: !days && there !== undefined ? (later ?? [there]) : days,
    begins: hourAt(hour, 'begin'),
    ...(isAtLeast(wish, told) && { isNotBefore: true }),
  };
};
