import { plainText } from '../../../../planner/words/plainText';
import type { Hour } from '../../../orders/making/when';
import { isAbout, type Topic } from '../../../orders/questionTopics';
import { times, type Token } from '../../../orders/token';
import type { Language } from '../../../orders/wordsOf';

/** A part of a message, and what its words are about. */
export interface Clause {
  tokens: Token[];
  is: (topic: Topic) => boolean;
}

/** The hours of some words, and not "three tickets", or "the new one lands at 7pm". */
export function hoursIn(tokens: Token[]): Hour[] {
  const hours = tokens.flatMap(({ is, value }, at) => {
    const isCount = /^(?:ticket|they)$/.test(tokens[at + 1]?.is ?? '');
    return is === 'hour' && typeof value === 'object' && !isCount ? [value as Hour] : [];
  });
  const exact = hours.filter(({ isExact }) => isExact);
  return exact.length ? exact : hours;
}

/** The parts of a message, each with the small words around it: "gets in at two" has hardly any others. */
export function clausesOf(text: string, parts: Token[][], language: Language): Clause[] {
  const plain = plainText(text);
  let end = 0;
  const spans = parts.map((tokens) => {
    const begins = tokens.flatMap(({ said }) => {
      const at = plain.indexOf(said, end);
      if (at < 0) return [];
      end = at + said.length;
      return at;
    });
    return { from: begins[0] ?? end, to: end };
  });
  // "We get in really late, like ten on Monday": that belongs to what was said before it.
  const isOfLast = (at: number) => at > 0 && parts[at]!.every(({ is }) => times.includes(is));
  return parts.map((tokens, at) => {
    const own = plain.slice(spans[at - (isOfLast(at) ? 2 : 1)]?.to ?? 0, spans[at + 1]?.from);
    return { tokens, is: (topic) => isAbout(own, topic, language) };
  });
}
