/** Chinese and Japanese run together. */
const UNSPACED = /[\u3000-\u30ff\u3400-\u9fff\uf900-\ufaff\uff00-\uffef]/;

/** Two pieces of speech as one text. */
export function joinChunks(first: string, second: string): string {
  const [before, after] = [first.trim(), second.trim()];
  if (!before || !after) return before || after;
  const together = UNSPACED.test(before.at(-1)!) || UNSPACED.test(after[0]);
  return before + (together ? '' : ' ') + after;
}

/** What was typed stays as it is when nothing was said. */
export const appendDictation = (text: string, dictated: string): string =>
  dictated.trim() ? joinChunks(text, dictated) : text;

export const joinTextParts = (parts: string[], language: string): string =>
  parts
    .map((part) => part.trim())
    .filter(Boolean)
    .join(/^(zh|ja)(-|$)/.test(language) ? '' : ' ');
