import { plainText } from '../../../../planner/words/plainText';
import type { Hour } from '../../../orders/making/when';
import { isAbout, type Topic } from '../../../orders/questionTopics';
import { says, times, type Token } from '../../../orders/token';
import type { Language } from '../../../orders/wordsOf';

/** A part of a message, and what its words are about. */
export interface Clause {
  tokens: Token[];
  /** The same with those before it, where it says more of that: "the Uffizi a bit later, say at noon". */
  about: Token[];
  is: (topic: Topic) => boolean;
}

const ONE = 60;

/** With no other words, an hour is of what was said before it. */
const light = [...times, 'we', 'to', 'there', 'leave', 'latest', 'is', 'it', 'tell'];

/** The hours of some words, and not "three tickets", "the new one lands at 7pm", or the three of "at five, not three". */
export function hoursIn(tokens: Token[]): Hour[] {
  const hours = tokens.flatMap(({ is, value, said }, at) => {
    // "7時開演" counts no tickets.
    const isCount = /^(?:ticket|they)$/.test(tokens[at + 1]?.is ?? '') && !/[時点시]/u.test(said);
    // "An opera, if there is one", "the 11.15 one"
    const isThing = !/\d/.test(said) && /^(?:we|is|hour)$/.test(tokens[at - 1]?.is ?? '');
    const isOne = isThing && (value as Hour | undefined)?.at === ONE;
    const isNone = isCount || isOne || tokens[at - 1]?.is === 'not';
    return is === 'hour' && typeof value === 'object' && !isNone ? [value as Hour] : [];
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
  const between = (from: number, to: number) => plain.slice(spans[from]?.to ?? 0, spans[to]?.from);
  // "We get in really late, like ten on Monday", "the station, we have to be there by two": of what was said before.
  const isOfLast = (at: number) =>
    at > 0 &&
    parts[at]!.every(({ is }) => light.includes(is)) &&
    // "We check out at ten, and the bus leaves at two"
    !isAbout(between(at - 1, at + 1), 'leaving', language);
  // "Two is when we arrive, not when we leave": of what comes next.
  const isOfNext = (at: number) =>
    parts[at]!.at(-1)?.is === 'is' && !!parts[at + 1] && !says(parts[at + 1]!, 'hour');
  return parts.map((tokens, at) => {
    const isMore = isOfLast(at);
    const own = between(at - (isMore ? 2 : 1), at + (isOfNext(at) ? 2 : 1));
    return {
      tokens,
      about: isMore ? [...parts[at - 1]!, ...tokens] : tokens,
      is: (topic) => isAbout(own, topic, language),
    };
  });
}
