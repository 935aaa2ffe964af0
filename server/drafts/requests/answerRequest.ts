import { isDone } from '../doing/isDone';
import { isOver } from '../plan';
import { refusal } from './replies/answered';
import { askBack } from './askBack';
import { askFirst, isDear, isGivenUp, isNo, isTaken, isYes, withOffer } from './askFirst';
import { tellDone } from './carryOutMessage';
import type { Message, Spoken } from './message';
import { hear, understand } from './readMessage';
import { orElse } from './orElse';
import { refuse } from './refuse';
import { remembered } from './remembered';
import { roomMade } from './roomMade';
import { answerOnly, isOnlyRemark, withAnswers } from './answerOnly';
import { takeBack } from './takeBack';
import { carryOutAnyway } from './wishes/goneAnyway';
import { onlyThere } from './wishes/onlyThere';
import { withWaiting } from './wishes/waiting';
import { isSaidAgain } from './wishes/saidAgain';
import { wantedNow } from './wantedNow';

/** Does all that a message asks for, and tells of what can't be done. */
export function answerRequest(given: Message): Spoken {
  const heard = hear(given);
  const open = given.last?.open;
  const take = () => answerRequest({ ...given, ...open, isSure: true });
  if (open && isYes(heard)) return take();

  const message = understand(heard);
  const { plan, telling, words } = message;
  if (open && isNo(message)) return { ...refusal(words.say('nothing_asked', {})), said: open.last };
  if (isTaken(message) || isGivenUp(message)) return take();
  if (isOnlyRemark(message)) return answerOnly(message);

  const wanted = wantedNow(message);
  const other = () => answerRequest({ ...given, isSecond: true });
  if ('ask' in wanted) return orElse(message, askBack(message, wanted.ask), other);
  if (plan.days.every((day) => isOver(day, telling)))
    return remembered(message, refusal(words.say('trip_over', {})));

  const said = withWaiting(message, onlyThere(message, withOffer(message, wanted.orders)));
  if (said.some((order) => order.do === 'undo')) return takeBack(message);
  if (isSaidAgain(message)) {
    const same = refusal(words.say('nothing_changed', {}));
    return orElse(message, remembered(message, same, true), other);
  }
  const { orders, done } = carryOutAnyway(message, said);
  const isFull =
    'refused' in done ? !isDone(done.refused, words) : isDear(message, orders, done.plan);
  const room = isFull ? roomMade(message, orders) : null;
  const answer =
    room ??
    ('refused' in done
      ? refuse(message, done)
      : (askFirst(message, orders, done.plan) ??
        withAnswers(message, tellDone(message, orders, done), done.plan)));
  const told = orElse(message, answer, other);
  return isDone(told.reply, words) ? withAnswers(message, told, plan) : told;
}
