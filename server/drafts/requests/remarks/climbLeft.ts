import { hardestOn } from '../../doing/lessWalking';
import { isSameDay } from '../../draftDays';
import type { Read } from '../../orders/order';
import type { SeenPlan } from '../../orders/seenPlan';
import { isWhat, says } from '../../orders/token';
import { wordsIn } from '../../orders/tokens/wordsIn';
import type { Plan } from '../../plan';
import type { Heard, Said, Understood } from '../message';
import { offerRead } from './offer';

/**
 * Who wants less walking on a day hears where there is still a climb, and that it can go as well: "yes, take that out, too"
 * is about that.
 */
export function withClimb(said: Said, { plan, message }: Understood, now: Plan): Said {
  const { read } = said;
  const [order, ...more] = 'orders' in read ? read.orders : [];
  const [at, ...others] = order?.days ?? [];
  if (order?.do !== 'ease' || order.like !== 'walk' || more.length) return said;
  if (at === undefined || others.length) return said;
  const stop = hardestOn(now.days[at]!, !isSameDay(plan.days[at]!, now.days[at]!))?.stop;
  if (!stop) return said;
  const place = { key: stop.stop_key ?? '', name: stop.name ?? '' };
  return {
    ...said,
    open: { message, last: said, offer: { do: 'drop', what: [{ place }], days: [at] } },
  };
}

/** What a message goes on from: "take that out as well" is about what has been proposed to go. */
export function readBefore(
  text: string,
  plan: SeenPlan,
  { language, last }: Pick<Heard, 'language' | 'last'>,
): Read | undefined {
  const offer = last?.open?.offer;
  // "Is this what you mean?", and then "no, we'd rather have lunch there"
  if (last?.open && !offer && !last.isDone) return { ...last.read, isProposed: true };
  if (offer?.do !== 'drop') return last?.read;
  const own = wordsIn(text, plan, language);
  if (!says(own, 'drop') || own.some(isWhat)) return last!.read;
  const named = (offerRead(offer).goesOn ?? []).filter(isWhat);
  return { ...last!.read, goesOn: [...(last!.read.goesOn ?? []), ...named] };
}
