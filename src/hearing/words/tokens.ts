/** Scripts that are written without spaces: each sign stands for itself. */
const UNSPACED =
  '\\u0e00-\\u0eff\\u1000-\\u109f\\u1780-\\u17ff\\u3040-\\u30ff\\u3400-\\u4dbf\\u4e00-\\u9fff\\uf900-\\ufaff';
const TOKEN = new RegExp(`([${UNSPACED}]|[^\\s${UNSPACED}]+)(\\s*)`, 'gu');

export interface Token {
  text: string;
  /** The blank after it. */
  space: string;
  /** The same for "Hello," and "hello." */
  key: string;
  /** Where the next one begins. */
  end: number;
}

/** The words of a text, and the signs of scripts that have no spaces. */
export const tokensOf = (text: string): Token[] =>
  Array.from(text.matchAll(TOKEN), (found) => ({
    text: found[1],
    space: found[2],
    key: found[1].toLowerCase().replace(/[\p{P}\p{S}]/gu, ''),
    end: found.index + found[0].length,
  }));
