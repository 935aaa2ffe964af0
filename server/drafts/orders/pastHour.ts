import type { Read } from './order';
import type { Token } from './token';
import type { Hour } from './when';

/** "Make it half past": of the hour that was named last, here or in the message before. */
export function withPastHours(tokens: Token[], before: Read | undefined): Token[] {
  let known = before?.said.flat().findLast(({ is }) => is === 'hour');
  return tokens.map((token) => {
    if (token.is === 'hour') known = token;
    if (token.is !== 'past') return token;
    if (!known) return { ...token, is: '?' };
    const { at, isExact } = known.value as Hour;
    const value = { at: Math.floor(at / 60) * 60 + (token.value as number), isExact };
    return { ...token, is: 'hour', value };
  });
}
