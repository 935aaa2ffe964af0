import { isSameDay } from '../draftDays';
import type { Order } from '../orders/order';
import { isAbout } from '../orders/questionTopics';
import { says } from '../orders/token';
import { keysOn, visitsOf, type Plan } from '../plan';
import { answerKnown, asksWhetherFits } from './answerOnly';
import { isWondering } from './isWondering';
import type { Understood } from './message';
import { sightsLost } from './remarks/tips/offerOf';

/** "Our flight's at four, will we make it?" only asks: what it would take waits for a "yes". */
function changeForFit(message: Understood, orders: Order[], now: Plan): string | null {
  const { plan, words, text, language } = message;
  if (!orders.every(({ do: deed }) => deed === 'day') || !asksWhetherFits(message)) return null;
  const lost = sightsLost(plan, now);
  const change = lost.length
    ? words.say('ask_loss', { places: words.list(lost) })
    : words.say('ask_fit', {});
  // "What's the latest we can leave for the airport?"
  const isOfWay = (['airport', 'when'] as const).every((one) => isAbout(text, one, language));
  const way = isOfWay ? answerKnown(message) : null;
  return [typeof way === 'string' ? way : [], words.say('fits_not', {}), change].flat().join('\n');
}

const wishing = 'want can see put add move drop swap rather instead days part hour meal'.split(' ');

/** "Our son is crazy about football": where he could see some. */
function placeForLikes(
  { plan, text, language, found, words, isInstead }: Understood,
  now: Plan,
): string | null {
  // "Not that one, we love it" is a wish.
  if (isInstead || !isAbout(text, 'likes', language)) return null;
  if (says(found.said.flat(), ...wishing)) return null;
  const [before, after] = [keysOn(...plan.days), keysOn(...now.days)];
  const on = (day: Plan['days'][number]) =>
    visitsOf(day).find(({ stop_key }) => !before.includes(stop_key));
  const at = now.days.findIndex(on);
  if (at < 0) return null;
  const gone = plan.days.flatMap(visitsOf).filter(({ stop_key }) => !after.includes(stop_key));
  const told = { place: on(now.days[at]!)!.name ?? '', day: at + 1 };
  return gone.length
    ? words.say('offer_instead', {
        ...told,
        places: words.list(gone.map(({ name }) => name ?? '')),
      })
    : words.say('offer_add', told);
}

/** What a message only asks about or tells waits for a "yes", whatever could be made of it; null where it's a wish. */
export function proposedOnly(message: Understood, orders: Order[], now: Plan): string | null {
  const change = changeForFit(message, orders, now) ?? placeForLikes(message, now);
  if (change) return change;
  if (!isWondering(message)) return null;
  const changed = [...now.days.keys()].filter(
    (at) => !isSameDay(message.plan.days[at]!, now.days[at]!),
  );
  return changed.length === 1
    ? message.words.say('ask_should_on', { day: changed[0]! + 1 })
    : message.words.say('ask_should', {});
}
