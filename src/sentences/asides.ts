import { languagesOf } from './languages';
import { plainRequest } from './plainRequest';
import { isNamed, placeAmong, WORD } from './tripWish';
import { clausesOf } from './understand';

type IsRegion = (name: string) => boolean;

const LONGEST_NAME = 4;
/** In characters: a name stands that near to the words that refuse it. */
const NEAR = 200;

interface Stretch {
  from: number;
  to: number;
}

/** The place that stands right behind or before the words that refuse it. */
function refusedPlace(request: string, isRegion: IsRegion): Stretch | null {
  const { text, said } = plainRequest(request);
  for (const { list } of languagesOf(text)) {
    for (const { 0: no, index } of list('notTo').all(text)) {
      const start = index + no.length;
      for (const word of [...text.slice(start, start + NEAR).matchAll(WORD)].slice(
        0,
        LONGEST_NAME,
      )) {
        const to = start + word.index + word[0].length;
        if (isNamed(said(start, to).trim(), isRegion)) return { from: index, to };
      }
    }
    for (const { 0: no, index } of list('ratherThan').all(text)) {
      const first = Math.max(0, index - NEAR);
      const words = [...text.slice(first, index).matchAll(WORD)].slice(-LONGEST_NAME).reverse();
      for (const from of words.map((word) => first + word.index))
        if (isNamed(said(from, index).trim(), isRegion)) return { from, to: index + no.length };
    }
  }
  return null;
}

/** "Not Rome, Paris for a week" is about Paris. */
export function withoutRefused(request: string, isRegion: IsRegion): string {
  const place = refusedPlace(request, isRegion);
  if (!place) return request;
  const { text, said } = plainRequest(request);
  const rest = [said(0, place.from), said(place.to, text.length)].join(' ');
  return rest.replace(/^[^\p{L}\p{N}]+/u, '').trim();
}

/** "A week in Seville, we love good food" without what they love: it is no search for a table. */
export function withoutTastes(request: string, isRegion: IsRegion): string {
  const languages = languagesOf(plainRequest(request).text);
  const clauses = clausesOf(request);
  const left = clauses.map((clause) => {
    const heard = plainRequest(clause);
    for (const { list } of languages) {
      const taste = list('taste').exec(heard.text);
      if (!taste) continue;
      const told = plainRequest(heard.said(taste.index, heard.text.length));
      // "We love Rome in spring"
      if (!placeAmong(told, isRegion)) return heard.said(0, taste.index);
    }
    return clause;
  });
  const isSame = left.every((clause, at) => clause === clauses[at]);
  return isSame ? request : left.filter((clause) => clause.trim()).join(', ');
}
