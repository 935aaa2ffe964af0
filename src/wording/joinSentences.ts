/** What follows a Chinese or Japanese sentence needs no blank: the full stop is as wide as one. */
export const joinSentences = (sentences: (string | false | null | undefined)[]): string =>
  sentences
    .filter(Boolean)
    .join(' ')
    .replace(/(?<=[。！？]) /g, '');
