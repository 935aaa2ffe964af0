import type { Step } from '../net/listen';

/** What an order can begin with. */
const deeds =
  /^(?:put|drop|keep|swap|eat|free|stay|begins|ends|undo|ask|(?:begin|end|trip) (?:later|earlier|on)|ease \w+|refuse \w+)$/;
export const isDeed = (step: Step): boolean => typeof step === 'string' && deeds.test(step);

/** Steps that say what the marks behind them are to the order. */
const places = ['instead', 'near', 'before', 'after', 'but', 'at', 'from', 'to', 'for', 'on'];

/** One order, as its steps tell it. */
export interface Wish {
  deed: string;
  /** The steps of each place of the order; the first ones stand below "what". */
  has: Partial<Record<string, Step[]>>;
  /** All that is said without a mark: "first", "evening", "later". */
  is: string[];
  /** What the free hours are for: a class or a tour, which the guide doesn't have. */
  activity?: string;
}

/** Those that are something by themselves, and belong to a place of the order. */
const things = [
  'lunch',
  'dinner',
  'tables',
  'all',
  'stop',
  'own',
  'one',
  'there',
  'rest',
  'not',
  'since',
  'through',
  'other',
  'next',
  'previous',
];

/** The orders of an answer, one after the other. */
export function wishesOf(steps: Step[]): Wish[] {
  const wishes: Wish[] = [];
  let place = 'what';
  for (const step of steps) {
    const wish = wishes.at(-1);
    if (isDeed(step)) {
      wishes.push({ deed: `${step}`, has: {}, is: [] });
      place = 'what';
    } else if (typeof step === 'string' && places.includes(step)) place = step;
    else if (wish && (typeof step === 'number' || things.includes(step)))
      (wish.has[place] ??= []).push(step);
    else if (wish && typeof step === 'string') wish.is.push(step);
  }
  return wishes;
}
