import { LONGEST_READ, plainRequest } from '../plainRequest';

/** In these scripts, one character says as much as a few letters elsewhere. */
export const DENSE = /[\p{Script=Han}\u3040-\u30ff\uac00-\ud7af]/u;
const [IN_DENSE, IN_LETTERS] = [
  { shortest: 1, longest: 4 },
  { shortest: 3, longest: 5 },
];

/** The stretches of letters in a request, each as a number: those of "fire", " fi", "fir", "ire", " fire" … */
export function stretchesOf(request: string): number[] {
  const text = ` ${plainRequest(request.trim().slice(0, LONGEST_READ)).text.trim()} `;
  const { shortest, longest } = DENSE.test(text) ? IN_DENSE : IN_LETTERS;
  const found = new Set<number>();
  for (let from = 0; from < text.length; from += 1) {
    let hash = 2166136261;
    for (let at = from; at < Math.min(from + longest, text.length); at += 1) {
      hash = Math.imul(hash ^ text.charCodeAt(at), 16777619);
      if (at - from + 1 >= shortest) found.add((hash ^ (hash >>> 15)) >>> 0);
    }
  }
  return [...found];
}
