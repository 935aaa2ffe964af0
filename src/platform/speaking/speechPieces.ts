const SENTENCE_END = /[.!?…]\s|[。！？؟\n]/g;

/** Phones refuse texts above a certain length. Cuts between sentences, else between words. */
export function speechPieces(text: string, longest: number): string[] {
  const pieces: string[] = [];
  let rest = text;
  while (rest.length > longest) {
    const part = rest.slice(0, longest);
    const sentence = [...part.matchAll(SENTENCE_END)].at(-1);
    const end = sentence ? sentence.index + sentence[0].length : part.lastIndexOf(' ') + 1;
    const cut = end || longest;
    pieces.push(rest.slice(0, cut));
    rest = rest.slice(cut);
  }
  return [...pieces, rest];
}
