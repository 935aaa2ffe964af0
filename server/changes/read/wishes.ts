import type { Step } from './net/listen';

const deeds =
  /^(?:put|drop|keep|swap|eat|free|stay|begins|ends|undo|ask|(?:begin|end|trip) (?:later|earlier|on)|ease \w+|refuse \w+)$/;
/** They say what the steps behind them are to the order. */
const links = 'instead near before after but at from to for on'.split(' ');
const things =
  'lunch dinner tables all stop own one there rest not since through other next previous';

/** One order, as the steps of an answer tell it. */
export interface Wish {
  deed: string;
  /** The steps behind each link; the first ones are `what` it is about. */
  has: Partial<Record<string, Step[]>>;
  /** What is said without a thing: "first", "evening", "later". */
  is: string[];
}

/** The orders of an answer, one after the other. */
export function wishesOf(steps: Step[]): Wish[] {
  const wishes: Wish[] = [];
  let link = 'what';
  for (const step of steps) {
    const wish = wishes.at(-1);
    if (typeof step === 'string' && deeds.test(step)) {
      wishes.push({ deed: step, has: {}, is: [] });
      link = 'what';
    } else if (typeof step === 'string' && links.includes(step)) link = step;
    // Of a message that nobody understands, the net may name a thing and no deed.
    else if (!wish) continue;
    else if (typeof step === 'number' || things.split(' ').includes(step))
      (wish.has[link] ??= []).push(step);
    else wish.is.push(step);
  }
  return wishes;
}
