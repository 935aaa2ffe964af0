import { withDoings } from './doings';
import { marksIn } from './marksIn';
import { withNearDays } from './nearDays';
import type { SeenPlan } from '../seenPlan';
import type { Token } from './token';
import type { Hour } from './hour';
import type { Language } from '../words/wordsOf';
import { tokensOf } from './tokensOf';

/** "Make it half past", "from six to quarter past": of the hour that was said before. */
export function withPastHours(own: Token[], around: Token[] = []): Token[] {
  let said = around.findLast(({ is }) => is === 'hour')?.value as Hour | undefined;
  return own.map((token) => {
    if (token.is === 'hour') said = token.value as Hour;
    if (token.is !== 'past' || !said) return token;
    const at = Math.floor(said.at / 60) * 60 + (token.value as number);
    return { ...token, is: 'hour', value: { ...said, at } };
  });
}

/** A message word by word; what has a value is one token, however many words it has. */
export function wordsIn(text: string, plan: SeenPlan, language: Language): Token[] {
  const marks = withDoings(marksIn(tokensOf(text, plan, language), plan));
  const words = marks.flatMap(({ small = [], ...token }) => [
    ...small.map((said) => ({ is: '-', said })),
    token,
  ]);
  return withPastHours(withNearDays(words, plan));
}
