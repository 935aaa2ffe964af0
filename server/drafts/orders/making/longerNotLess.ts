import type { Step } from '../net/listen';
import type { Token } from '../token';

/** "Make sure they get enough time there": nobody who says so wants less of it. */
export function longerNotLess(steps: Step[], message: Token[]): Step[] {
  const isMore = message.some(({ is, said }, at) => {
    const next = message[at + 1];
    return is === 'more' && next?.is === 'longer' && next.said === said;
  });
  return isMore && steps[0] === 'stay'
    ? steps.map((step) => (step === 'earlier' ? 'later' : step))
    : steps;
}
