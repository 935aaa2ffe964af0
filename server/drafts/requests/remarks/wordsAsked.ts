import type { SeenPlan } from '../../orders/seenPlan';
import { wordsIn } from '../../orders/tokens/wordsIn';
import { plainText } from '../../../planner/words/plainText';
import { isAbout } from '../../orders/questionTopics';
import { isMark, isSight, type Token } from '../../orders/token';
import type { Language } from '../../orders/wordsOf';

/** In German, "nach" is after a meal, and to a place. */
const meant: Record<string, string> = { toward: 'after' };
const small = ['toward', 'before', 'after', 'near', 'from', 'until', 'instead'];

/** So many letters before a name say how it is meant. */
const BESIDE = 16;

/** The words of a question; "after lunch" only says when, and "from the hotel" where the way begins. */
export function wordsAsked(text: string, plan: SeenPlan, language: Language): Token[] {
  const words = wordsIn(text, plan, language).filter(({ is }) => is !== '-');
  // "What else can we do around the castle?"
  const plain = plainText(text);
  const isAround = ({ said }: Token) => {
    const at = said ? plain.indexOf(said) : 0;
    return at > 0 && isAbout(plain.slice(Math.max(0, at - BESIDE), at), 'beside', language);
  };
  return words.flatMap((word, at) => {
    const [last, next] = [words[at - 1]?.is ?? '', words[at + 1]?.is ?? ''];
    const isBound = small.includes(word.is) && !!words[at + 1] && isMark(words[at + 1]!);
    const isBehind = word.is.startsWith('<') && !!words[at - 1] && isMark(words[at - 1]!);
    if (isBound || isBehind) return [];
    if (!isMark(word)) return word;
    const own = small.includes(last) ? last : next.startsWith('<') ? next.slice(1) : undefined;
    // "¿Qué hay de cenar?"
    if (word.is === 'meal' && /^(?:from|to|near)$/.test(own ?? '')) return word;
    if (!own) return isSight(word) && isAround(word) ? { ...word, case: 'near' } : word;
    return { ...word, case: meant[own] ?? own };
  });
}
