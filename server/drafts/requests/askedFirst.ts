import { entriesOf, isSame } from '../../trips/hours/dayEntries';
import type { TripWords } from '../../planner/words/tripWords';
import type { Order, Read } from '../orders/order';
import type { Plan } from '../plan';
import { muchLost } from './muchLost';

/** What they have tickets for, and wouldn't be there at its hour, though the message names something else. */
function bookingsMissed(orders: Order[], before: Plan, after: Plan): string[] {
  const named = JSON.stringify(orders);
  return before.days.flatMap((day, at) => {
    const now = entriesOf(after.days[at]!);
    return entriesOf(day).flatMap((entry) => {
      const { stop, from } = entry;
      const key = stop?.stop_key ?? '';
      const isBooked = !!stop?.booking || !!day.content.asked?.booked?.includes(key);
      const isMeant = named.includes(JSON.stringify(key));
      const isThere = now.some((one) => isSame(one, entry) && one.from === from);
      return isBooked && from !== null && !isMeant && !isThere ? (stop?.name ?? []) : [];
    });
  });
}

/** What is to be asked before a message is carried out; null where nobody would mind. */
export function askedFirst(
  found: Read,
  orders: Order[],
  before: Plan,
  after: Plan,
  words: TripWords,
): string | null {
  const missed = bookingsMissed(orders, before, after);
  if (missed.length) return words.say('ask_booked', { places: words.list(missed) });
  const lost = muchLost(found, orders, before, after);
  return lost.length ? words.say('ask_loss', { places: words.list(lost) }) : null;
}
