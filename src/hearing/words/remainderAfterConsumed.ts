import { tokensOf } from './tokens';

const SEPARATORS = /^[\s.。…！？｡!?；：;:，、,]+/;
/** Letters of words that can still grow, unlike the signs of scripts without spaces. */
const LETTER = /[\p{L}\p{N}'’]/u;
const UNSPACED = /[\u0e00-\u0eff\u1000-\u109f\u1780-\u17ff\u3040-\u30ff\u3400-\u9fff\uf900-\ufaff]/;
const grows = (sign = '') => LETTER.test(sign) && !UNSPACED.test(sign);

/** What was said, without blanks, marks and capitals. */
export const significantText = (text: string) => text.toLowerCase().replace(/[\s\p{P}]/gu, '');

/** From a place in a text on; a word that was begun before it is gone too. */
function from(text: string, at: number): string {
  let start = at;
  if (grows(text[at - 1])) while (grows(text[start])) start++;
  return text.slice(start).replace(SEPARATORS, '');
}

/**
 * The last words of `consumed` in a text that the recogniser has since written differently:
 * "twenty five euros" has become "25 euros". Of several places the one nearest to the old length.
 */
function afterLastWords(text: string, consumed: string): number {
  const told = tokensOf(consumed).filter(({ key }) => key);
  const words = tokensOf(text).filter(({ key }) => key);
  const spoken = significantText(consumed).length;
  for (let count = Math.min(3, told.length); count > 0; count--) {
    const last = told.slice(-count).map(({ key }) => key);
    if (count === 1 && last[0].length < 3) return -1;
    const ends = words
      .filter((_, i) => last.every((key, k) => words[i - count + 1 + k]?.key === key))
      .map(({ end }) => ({
        end,
        off: Math.abs(significantText(text.slice(0, end)).length - spoken),
      }))
      .filter(({ off }) => off <= Math.max(8, spoken / 2))
      .sort((a, b) => a.off - b.off);
    if (ends.length) return ends[0].end;
  }
  return -1;
}

/** Just after as many letters as were spoken. */
function afterAsMuch(text: string, consumed: string): number {
  let left = significantText(consumed).length;
  let at = 0;
  while (left > 0 && at < text.length) left -= significantText(text[at++]).length;
  return left > 0 ? text.length : at;
}

/** What is new in a running text, of which a first part was taken earlier. */
export function remainderAfterConsumed(text: string, consumed: string): string {
  if (!significantText(consumed)) return text;
  if (text.startsWith(consumed)) return from(text, consumed.length);
  const known = afterLastWords(text, consumed);
  return from(text, known >= 0 ? known : afterAsMuch(text, consumed));
}
