import type { Read } from '../../orders/order';
import { beginsAsking } from '../../orders/questionTopics';
import { isWhat, says } from '../../orders/token';
import type { Language } from '../../orders/wordsOf';

/** A full stop behind a short word may belong to it: "St. Peter's". */
export const sentenceEnd = /(?<=[?？؟\n]|[^\s.]{3}[.!…])\s+|(?<=[。！？])/u;

export const isAsked = (text: string, language: Language): boolean =>
  /[?？؟]/.test(text) ||
  // "I can't eat pork, is Felice ok"
  text.split(/[,،、，]\s*/).some((part) => beginsAsking(part, language));

/** Its sentences, and "is it free?" behind a comma as one. */
export const piecesOf = (text: string, language: Language): string[] =>
  text.split(sentenceEnd).flatMap((sentence) =>
    sentence.split(/[,،、，]\s*/).reduce<string[]>((pieces, part) => {
      const last = pieces.pop();
      if (last === undefined) return [part];
      return beginsAsking(part, language)
        ? [...pieces, last, part]
        : [...pieces, `${last}, ${part}`];
    }, []),
  );

const doing = 'put move add drop swap'.split(' ');

/**
 * "Put the castle on Friday. Do we need to book?" sounds like a question as a whole: where that wants nothing, the
 * sentence that does is read by itself.
 */
export function besideQuestions(
  found: Read,
  text: string,
  language: Language,
  readAlone: (sentence: string) => Read,
): Read {
  if (!('orders' in found) || found.orders.length) return found;
  const sentences = piecesOf(text, language);
  if (sentences.length < 2) return found;
  for (const sentence of sentences) {
    const alone = readAlone(sentence);
    const tokens = alone.said.flat();
    const isWish = !isAsked(sentence, language) || says(tokens, 'can');
    const isClear = says(tokens, ...doing) && tokens.some(isWhat);
    const isHeard = 'ask' in alone ? alone.ask.about === 'which' : alone.orders.length > 0;
    if (isWish && isClear && isHeard) return alone;
  }
  return found;
}
