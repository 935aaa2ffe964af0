import type { Token } from '../token';

/** "They're", "the kids are", "sie sind": hardly more stands between somebody and their age, and never "at". */
const between = /^(?:\p{L}{1,4})$/u;
const turning = /^(?:turns|turning|wird|werden|cumple|cumplen)$/;
const timing = /^(?:at|by|um|bis|ab|a|à|las|até)$/;

/** "The kids are 7 and 10": nobody has anything to do at ten. */
export function withAges(words: Token[]): Token[] {
  const isAge = (at: number): boolean => {
    const word = words[at];
    if (word?.is !== 'hour' || !/^\d{1,2}$/.test(word.said)) return false;
    const before = words.slice(0, at);
    const last = before.findLastIndex(({ is, said }) => is !== '-' || !between.test(said));
    if (before.slice(last + 1).some(({ said }) => timing.test(said))) return false;
    if (/^(?:and|,)$/.test(before[last]?.is ?? '')) return isAge(last - 1);
    // "Our daughter turns ten"
    const isTurning = before[last]?.is === 'is' || turning.test(before[last]?.said ?? '');
    const who = isTurning ? before[last - 1] : before[last];
    return who?.is === 'they';
  };
  return words.map((word, at) => (isAge(at) ? { is: 'tell', said: word.said } : word));
}
