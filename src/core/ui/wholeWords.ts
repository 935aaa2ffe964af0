const IS_CJK = /[\u3040-\u9fff]/;
/** Forbids the end of a line where it stands, and is not seen. */
const JOIN = '\u2060';
/** "Wi-Fi" */
const HYPHEN = /(?<=[A-Za-z])-(?=[A-Za-z])/g;
/** "Checked · all fine": the facts after the first. */
const SHORT_FACT = /(?<= · )[^\s·{]{2,8}(?= · |$)/gu;

/**
 * Lines of Chinese and Japanese may end anywhere, also within a word. Short words that would suffer
 * from it stay whole.
 */
export function wholeWords(text: string): string {
  if (!IS_CJK.test(text)) return text;
  return text
    .replace(HYPHEN, `-${JOIN}`)
    .replace(SHORT_FACT, (fact) => (IS_CJK.test(fact) ? [...fact].join(JOIN) : fact));
}
