import { bound } from './cases';
import { withReasons, withSigns } from './finals';
import { withHearsay } from './hearsay';
import { marksIn } from './marksIn';
import { withNames } from './namedLater';
import type { SeenPlan } from './seenPlan';
import { withoutSlips, withSameDay } from './slips';
import { withStories } from './stories';
import type { Token } from './token';
import { tokensOf } from './tokensOf';
import type { Language } from './wordsOf';

/** What a request says, as marks and codes. */
export function heard(said: string, plan: SeenPlan, language: Language): Token[] {
  const text = withSigns(said, language);
  const tokens = withReasons(tokensOf(text, plan, language), language);
  return [bound, withoutSlips, withHearsay, withNames].reduce(
    (now, step) => step(now),
    marksIn(withSameDay(withStories(tokens, text, language)), plan),
  );
}
