import { isSameDay } from '../draftDays';
import { foundOn } from '../orders/apply/found';
import type { Place } from '../orders/order';
import type { Plan } from '../plan';
import { carryOutMessage, tellDone } from './carryOutMessage';
import { answered, refusal } from './replies/answered';
import type { Spoken, Understood } from './message';
import { offerRead } from './remarks/offer';
import { remembered } from './remembered';
import { backInTrip, namedIn } from './wishes/asItWas';

/** When all visits of a place are, on which days. */
const hoursOf = (plan: Plan, place: Place) =>
  foundOn(plan, { place }, null)
    .map(({ entry, at }) => `${at} ${entry.from}`)
    .join();

/** "Monday can go back to how it was", which it is by now, whatever has become of Tuesday. */
function isDayAsBefore({ found, plan, before }: Understood): boolean {
  const days = found.said
    .flat()
    .flatMap(({ is, value }) => (is === 'days' ? (value as number[]) : []));
  return (
    !!before && days.length > 0 && days.every((at) => isSameDay(plan.days[at]!, before.days[at]!))
  );
}

/**
 * "No, leave the castle" takes back what was done to the castle, and no other change. After a wish that
 * couldn't be done, there is nothing to take back.
 */
function takesNothingBack(message: Understood): boolean {
  const { plan, before, last } = message;
  const isOpen = !!last && !last.isDone && !last.isSo;
  const wished = isOpen && 'orders' in last.read ? last.read.orders : [];
  const isRefused = wished.some((order) => order.do !== 'undo');
  const named = namedIn(message);
  const isSame = (old: Plan) =>
    named.every((place) => hoursOf(plan, place) === hoursOf(old, place));
  const isSo = named.length ? !!before && isSame(before) : isDayAsBefore(message);
  return isRefused || isSo;
}

/** "Undo that", "put it back": the plan as it was before its last change. */
export function takeBack(message: Understood): Spoken {
  const { before, words, isInstead } = message;
  if (takesNothingBack(message)) {
    const orders = backInTrip(message);
    const done = orders.length ? carryOutMessage(message, orders) : null;
    const goesOn = orders.flatMap((order) => offerRead(order).goesOn ?? []);
    const found = { said: message.found.said, orders, goesOn };
    return done && 'told' in done
      ? tellDone({ ...message, found }, orders, done)
      : remembered(message, refusal(done?.refused ?? words.say('nothing_asked', {})));
  }
  return before
    ? remembered(message, answered(message, before), isInstead, before)
    : remembered(message, refusal(words.say('nothing_undone', {})));
}
