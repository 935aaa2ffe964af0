import { LEFT_OUT, LETTER } from './marks';
import type { Phrases } from './phrases';
import { plainText, type PlainRequest } from './plainRequest';
import wholeNames from './wholeNames.json';

/** No word begins with it and none ends with it, so that nothing is found inside a joined name. */
const JOINT = '_';
const join = (name: string) => name.replace(/[ ']/g, JOINT);

const known = new RegExp(
  `(?<![${LETTER}\\d])(?:${wholeNames.map(plainText).join('|')})(?![a-z\\u0620-\\u06ff\\d])`,
  'g',
);

const WORD = /[^ ']+/g;
const isCapital = (word: string) => /^\p{Lu}\p{L}/u.test(word);

interface Word {
  text: string;
  from: number;
  to: number;
  isName: boolean;
}

export interface CapitalNames {
  /** Small words inside of names, as in "Stoke on Trent". */
  joints: Phrases;
  /** "June" has a capital in English too, and is no part of the name before it. */
  calendar: Phrases;
  /** "To" and "some": after a name they begin something else. */
  onwards: Phrases;
}

/** The words of a request, and which of them are written as names. A sentence begins with a capital anyway. */
function wordsOf({ text, said }: PlainRequest): Word[] {
  return [...text.matchAll(WORD)].map(({ 0: word, index: from }) => {
    const to = from + word.length;
    const isFirst = from === 0 || /[.!?:;]/.test(said(from - 1, from));
    return { text: word, from, to, isName: !isFirst && isCapital(said(from, to)) };
  });
}

/**
 * A request in which the words of one name are written as one: "Santo Domingo" has no Sunday in it,
 * and "Museum of Modern Art" is one place. Positions hold.
 */
export function joinNames(request: PlainRequest, capitals: CapitalNames | null): PlainRequest {
  let text = request.text.replace(known, join);
  if (!capitals) return { ...request, text };
  const { joints, calendar, onwards } = capitals;
  const words = wordsOf(request);
  const isSmall = ({ text: word }: Word) => joints.test(word) || onwards.test(word);
  const names = words.filter(({ isName }) => isName).length;
  // Some write every word with a capital.
  if (names > 4 && words.every((word, at) => at === 0 || word.isName || isSmall(word)))
    return { ...request, text };
  for (let at = 0; at < words.length; at += 1) {
    if (!words[at].isName) continue;
    let last = at;
    for (let next = at + 1; next < words.length; next += 1) {
      const { isName, text: word, from } = words[next];
      const isBeside = /^[ '’-]$/.test(request.said(words[next - 1].to, from));
      if (!isBeside || !(isName || joints.test(word))) break;
      if (isName && !calendar.test(word)) last = next;
    }
    const [from, to] = [words[at].from, words[last].to];
    at = last;
    // "Semana Santa"
    if (calendar.test(request.text.slice(from, to))) continue;
    const [next, ...more] = words.slice(last + 1, last + 4);
    const isEnd =
      !!next && !next.isName && onwards.test(next.text) && !more.some(({ isName }) => isName);
    text =
      text.slice(0, from) +
      join(text.slice(from, to)) +
      (isEnd ? LEFT_OUT : text.charAt(to)) +
      text.slice(to + 1);
  }
  return { ...request, text };
}
