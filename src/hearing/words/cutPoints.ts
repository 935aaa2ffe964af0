/** Where a running text can be cut. An end without a blank after it counts in scripts without spaces. */
const CLOSERS = `"')\\]』」》”’`;
const SENTENCE_END = new RegExp(`[.!?؟][${CLOSERS}]*(?=\\s|$)|[…。！？][${CLOSERS}]*`, 'gu');
const CLAUSE_END = /[,;:](?=\s|$)|[，、；：]/gu;

function lastEnd(text: string, pattern: RegExp): number {
  const last = [...text.matchAll(pattern)].at(-1);
  return last ? last.index + last[0].length : -1;
}

/** Just after the last sentence, or -1. "3.5 km" holds no end. */
export const findSentenceCutIndex = (text: string) => lastEnd(text, SENTENCE_END);

export const findClauseCutIndex = (text: string) => lastEnd(text, CLAUSE_END);

/** The last blank that isn't the first sign, or -1. */
export const findWordCutIndex = (text: string) => text.search(/(?<=.)\s(?=\S*$)/su);

/** The best place in the second half; else between two words; else wherever there is one. */
export function findSmartCutIndex(text: string): number {
  const half = Math.floor(text.length / 2);
  const sentence = findSentenceCutIndex(text);
  if (sentence >= half && sentence > 0) return sentence;
  const clause = findClauseCutIndex(text);
  if (clause >= half && clause > 0) return clause;
  const word = findWordCutIndex(text);
  return [word, sentence, clause].find((index) => index > 0) ?? -1;
}

/** A long text in parts of at most `longest` signs, cut where a speaker would pause. */
export function splitAtSentenceBoundaries(text: string, longest: number): string[] {
  const parts: string[] = [];
  let rest = text.trim();
  while (rest.length > longest) {
    const cut = findSmartCutIndex(rest.slice(0, longest));
    const end = cut > 0 ? cut : longest;
    parts.push(rest.slice(0, end).trim());
    rest = rest.slice(end).trim();
  }
  return rest ? [...parts, rest] : parts;
}
