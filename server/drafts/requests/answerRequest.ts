import { isOver } from '../plan';
import { refusal } from './replies/answered';
import { askBack } from './askBack';
import { askFirst, isNo, isTaken, isYes, withOffer } from './askFirst';
import { carryOutMessage, tellDone } from './carryOutMessage';
import type { Message, Spoken } from './message';
import { hear, understand, wantedNow } from './readMessage';
import { orElse } from './orElse';
import { refuse } from './refuse';
import { remembered } from './remembered';
import { answerOnly, isOnlyRemark } from './answerOnly';
import { takeBack } from './takeBack';
import { isSaidAgain } from './wishes/saidAgain';

/** Does all that a message asks for, and tells of what can't be done. */
export function answerRequest(given: Message): Spoken {
  const heard = hear(given);
  const open = given.last?.open;
  const take = () => answerRequest({ ...given, ...open, isSure: true });
  if (open && isYes(heard)) return take();

  const message = understand(heard);
  const { plan, telling, words } = message;
  if (open && isNo(message)) return { ...refusal(words.say('nothing_asked', {})), said: open.last };
  if (isTaken(message)) return take();
  if (isOnlyRemark(message)) return answerOnly(message);

  const wanted = wantedNow(message);
  const other = () => answerRequest({ ...given, isSecond: true });
  if ('ask' in wanted) return orElse(message, askBack(message, wanted.ask), other);
  if (plan.days.every((day) => isOver(day, telling)))
    return remembered(message, refusal(words.say('trip_over', {})));

  const orders = withOffer(message, wanted.orders);
  if (orders.some((order) => order.do === 'undo')) return takeBack(message);
  if (isSaidAgain(message)) {
    const same = refusal(words.say('nothing_changed', {}));
    return orElse(message, remembered(message, same, true), other);
  }
  const done = carryOutMessage(message, orders);
  const answer =
    'refused' in done
      ? refuse(message, done)
      : (askFirst(message, orders, done.plan) ?? tellDone(message, orders, done));
  return orElse(message, answer, other);
}
