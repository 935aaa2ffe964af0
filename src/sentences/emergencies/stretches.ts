import { plainRequest } from '../plainRequest';

/** Nobody calls for help in a long letter. */
export const LONGEST_CRY = 300;

/** In these scripts, one character says as much as a few letters elsewhere. */
export const DENSE = /[\p{Script=Han}\u3040-\u30ff\uac00-\ud7af]/u;
const [IN_DENSE, IN_LETTERS] = [
  { shortest: 1, longest: 4 },
  { shortest: 3, longest: 5 },
];

/** How many weights there are. Stretches that fall on the same one share it. */
export const WEIGHTS = 2 ** 18;

/** Each weight is one character: the higher, the more urgent. */
export const MIDDLE = 78;
export const STEPS_PER_UNIT = 4;

/** Which weights the stretches of letters in a request have: of "fire", " fi", "fir", "ire", " fire" … */
export function stretchesOf(request: string): number[] {
  const text = ` ${plainRequest(request.trim().slice(0, LONGEST_CRY)).text.trim()} `;
  const { shortest, longest } = DENSE.test(text) ? IN_DENSE : IN_LETTERS;
  const found = new Set<number>();
  for (let from = 0; from < text.length; from += 1) {
    let hash = 2166136261;
    for (let at = from; at < Math.min(from + longest, text.length); at += 1) {
      hash = Math.imul(hash ^ text.charCodeAt(at), 16777619);
      if (at - from + 1 >= shortest) found.add((hash ^ (hash >>> 15)) & (WEIGHTS - 1));
    }
  }
  return [...found];
}
