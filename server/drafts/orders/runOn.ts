import { says, wishing } from './asides';
import { orderOf, type Made } from './orderOf';
import type { SeenPlan } from './seenPlan';
import { isMark, isWhat, times, type Token } from './token';

const telling = ['we', 'they', 'is', 'tell', 'because', 'hearsay'];
const doing = [...wishing, 'put', 'see', 'no', 'keep', 'free', 'ease', 'rather', 'if', 'ask'];
/** What an order can begin with. */
const starting = 'put add move drop no swap turn keep clear can want'.split(' ');

const asking = ['ticket', 'free', 'ease', 'earlier', 'later', 'begin', 'end'];

const isTold = (tokens: Token[]) =>
  telling.includes(tokens[0]!.is) && !tokens.some(isMark) && !says(tokens, ...doing);

/** "Drop the market it's a tourist trap", "we're worn out drop the castle": as people dictate, without a sign. */
export function besideStory(part: Token[], plan: SeenPlan): Made | null {
  for (let at = part.length - 1; at > 0; at -= 1) {
    const [one, other] = [part.slice(0, at), part.slice(at)];
    const order =
      says(one, ...starting, ...asking) && isTold(other)
        ? one
        : at > 1 && starting.includes(other[0]!.is) && isTold(one)
          ? other
          : null;
    const made = order && orderOf(order, plan);
    if (made) return made;
  }
  return null;
}

const opening = [...telling, 'flight', 'travel'];

/** "Our flight is at five we have to be at the airport at three": what is told first may have its own time. */
export function afterStory(part: Token[], plan: SeenPlan): { story: Token[]; made: Made } | null {
  // "On Saturday it rains"
  const first = part.find(({ is }) => !times.includes(is));
  if (!first || !opening.includes(first.is)) return null;
  // "My parents have Friday off": a verb belongs to the only word before it.
  for (let at = 2; at < part.length; at += 1) {
    if (!starting.includes(part[at]!.is)) continue;
    const [story, other] = [part.slice(0, at), part.slice(at)];
    if (says(story, ...doing) || story.some(isWhat) || says(other, 'it')) return null;
    const made = orderOf(other, plan);
    if (made) return { story, made };
  }
  return null;
}
