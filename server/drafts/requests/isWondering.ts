import { planSeen } from '../orders/planSeen';
import { beginsWith, isAbout } from '../orders/questionTopics';
import { read } from '../orders/read';
import { says } from '../orders/token';
import type { Understood } from './message';
import { sentenceEnd } from './wishes/besideQuestions';

const doing = 'put move add drop swap want less more longer shorter ease earlier later'.split(' ');

/**
 * "Will we need the whole morning for it?", "would my dad manage the hill? He's 78.", and not "is it possible to start
 * later?"
 */
export function isWondering({ text, language, plan, today, isSure }: Understood): boolean {
  // What they have agreed to isn't asked any more.
  if (isSure) return false;
  const sentences = text.split(sentenceEnd);
  const asked = sentences.filter((one) => /[?？؟]/.test(one));
  if (asked.length !== 1 || isAbout(text, 'possible', language)) return false;
  const isSaid =
    beginsWith(text, 'wondering', language) || beginsWith(asked[0]!, 'wondering', language);
  if (!isSaid && !isAbout(asked[0]!, 'shouldWe', language)) return false;
  const seen = planSeen(plan.days, today);
  // "When's dinner? Make it eight."
  return sentences.every((one) => {
    const found = one === asked[0] ? null : read(one, seen, language);
    if (!found) return true;
    const tokens = found.said.flat();
    // "Would the Louvre work on Thursday? Put it there, please.", and not "is it worth it? If not, drop it."
    if (says(tokens, 'it', 'there') && says(tokens, ...doing) && !says(tokens, 'if')) return false;
    // "Where's a good market? Not the Boqueria."
    return tokens[0]?.is === 'not' || !('orders' in found) || !found.orders.length;
  });
}
