import type { SeenPlan } from '../../orders/seenPlan';
import { wordsIn } from '../../orders/tokens/wordsIn';
import { isMark, type Token } from '../../orders/token';
import type { Language } from '../../orders/wordsOf';

/** In German, "nach" is after a meal, and to a place. */
const meant: Record<string, string> = { toward: 'after' };
const small = ['toward', 'before', 'after', 'near', 'from', 'until', 'instead'];

/** The words of a question; "after lunch" only says when, and "from the hotel" where the way begins. */
export function wordsAsked(text: string, plan: SeenPlan, language: Language): Token[] {
  const words = wordsIn(text, plan, language).filter(({ is }) => is !== '-');
  return words.flatMap((word, at) => {
    const [last, next] = [words[at - 1]?.is ?? '', words[at + 1]?.is ?? ''];
    const isBound = small.includes(word.is) && !!words[at + 1] && isMark(words[at + 1]!);
    const isBehind = word.is.startsWith('<') && !!words[at - 1] && isMark(words[at - 1]!);
    if (isBound || isBehind) return [];
    if (!isMark(word)) return word;
    const own = small.includes(last) ? last : next.startsWith('<') ? next.slice(1) : undefined;
    // "¿Qué hay de cenar?"
    if (word.is === 'meal' && /^(?:from|to|near)$/.test(own ?? '')) return word;
    return own ? { ...word, case: meant[own] ?? own } : word;
  });
}
