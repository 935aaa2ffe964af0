import type { Step } from './net/listen';
import { stopsOn, type SeenPlan } from './seenPlan';
import type { Token } from './tokens/token';
import type { What } from '../order';

/** What has to be asked before anything can be done. */
export interface Question {
  ask: 'word' | 'which' | 'day' | 'when' | 'what';
  said?: string;
  /** The stops of the plan that can be meant by a word of the message. */
  of?: { key: string; name: string; day: number }[];
  at?: number;
}

/** A message, and the plan that it is about. */
export interface Said {
  words: Token[];
  plan: SeenPlan;
  questions: Question[];
}

export const valueOf = <T>(steps: Step[] | undefined, { words }: Said): T | undefined =>
  steps?.flatMap((step) => (typeof step === 'number' ? [words[step]?.value as T] : []))[0];

/** Where something stands in the plan, and when. */
export function standsAt(what: What, days: number[] | null, { plan }: Said) {
  if ('meal' in what)
    return plan.days.flatMap(({ meals }, day) =>
      meals.flatMap(({ meal, at }) =>
        meal === what.meal && (!days || days.includes(day)) ? { day, at } : [],
      ),
    );
  return stopsOn(plan, days).flatMap(({ stop, day }) =>
    'place' in what && stop.key === what.place.key ? { day, at: stop.at } : [],
  );
}

/** What a message says itself: before it stands what it goes on from. */
export const ownWords = ({ words }: Pick<Said, 'words'>): Token[] =>
  words.slice(words.findLastIndex(({ is }) => is === '|') + 1);
