import { han, push, type Reading } from './reading';

const verbEnd = /(?:(?![はがをのもとへ])\p{Script=Hiragana}|[^\p{Script=Latin}]w+|[笑草])$/u;
/** A look back at a whole text for each of its words takes the square of its length. */
export const justBefore = (text: string, at: number) => text.slice(Math.max(0, at - 40), at);

/** Chinese has no spaces: who writes one ends a part with it, as behind a verb in Japanese. */
const isPause = (plain: string, at: number, behind: string) =>
  (han.test(plain[at - 1] ?? '') && han.test(behind[0] ?? '')) ||
  (verbEnd.test(justBefore(plain, at)) && /^[\p{L}\d]/u.test(behind));

/** Spaces, and the signs that end a part of what is said. */
export function readSign(reading: Reading, at: number): number {
  const { plain } = reading;
  const [signs] = /^[\s\p{P}]+/u.exec(plain.slice(at)) ?? [];
  if (!signs) return 0;
  const [, end] = /([.!?;,:、。！？،؛؟，；：\n])/u.exec(signs) ?? [];
  if (end)
    push(reading, [{ is: /[,:、،，：]/.test(end) ? ',' : /[?？؟]/.test(end) ? '??' : '.' }], end);
  else if (isPause(plain, at, plain.slice(at + signs.length))) push(reading, [{ is: ',' }], ' ');
  return signs.length;
}
