import { foundOn } from '../orders/apply/found';
import type { NamedPlace } from '../orders/placeNames';
import type { Plan } from '../plan';
import { answered, refusal } from './replies/answered';
import type { Spoken, Understood } from './message';
import { remembered } from './remembered';

/** When all visits of a place are, on which days. */
const hoursOf = (plan: Plan, place: NamedPlace) =>
  foundOn(plan, { place }, null)
    .map(({ entry, at }) => `${at} ${entry.from}`)
    .join();

/**
 * "No, leave the castle" takes back what was done to the castle, and no other change. After a wish that
 * couldn't be done, there is nothing to take back.
 */
function takesNothingBack({ found, plan, before, last }: Understood): boolean {
  const wished = last && !last.isDone && 'orders' in last.read ? last.read.orders : [];
  const isRefused = wished.some((order) => order.do !== 'undo');
  const named = found.said
    .flat()
    .flatMap(({ is, value }) => (is === 'place' ? [value as NamedPlace] : []));
  const isSame = (old: Plan) =>
    named.every((place) => hoursOf(plan, place) === hoursOf(old, place));
  return isRefused || (!!before && named.length > 0 && isSame(before));
}

/** "Undo that", "put it back": the plan as it was before its last change. */
export function takeBack(message: Understood): Spoken {
  const { before, words, isInstead } = message;
  if (takesNothingBack(message))
    return remembered(message, refusal(words.say('nothing_asked', {})));
  return before
    ? remembered(message, answered(message, before), isInstead, before)
    : remembered(message, refusal(words.say('nothing_undone', {})));
}
