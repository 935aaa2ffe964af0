import type { Phrase } from '../phrases';

const FIRST = 0xac00;
const FINALS = 28;
const PAST = 20;
/** ㅏ, ㅐ, ㅓ, ㅕ, ㅘ and ㅝ: what a verb ends on where its past only closes the last letter. */
const OPEN = [0, 1, 4, 6, 9, 14];

/**
 * "둘러싸" (they surround) is heard in "둘러쌌어요" (they surrounded), too. What was there ("있었어") and
 * what was missing are over.
 */
export const withPast = (phrase: Phrase): Phrase =>
  phrase.replace(/[가-힣]*(?![있없])[가-힣]{2}(?![가-힣])/g, (word) => {
    const last = word.charCodeAt(word.length - 1);
    const isOpen = (last - FIRST) % FINALS === 0;
    if (!isOpen || !OPEN.includes(((last - FIRST) / FINALS) % 21)) return word;
    return `(${word}|${word.slice(0, -1)}${String.fromCharCode(last + PAST)})`;
  });
