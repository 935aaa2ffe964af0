import chinese from './chineseForms.json';

const MARKS = /[\u0300-\u036f\u064b-\u0652\u0640\u0654\u0655\u200b-\u200f]/g;
const ONE_FORM: Record<string, string> = {
  ...Object.fromEntries(
    Array.from(chinese.traditional, (character, at) => [character, chinese.simplified[at] ?? '']),
  ),
  ة: 'ه',
  ى: 'ي',
  ß: 'ss',
  œ: 'oe',
  æ: 'ae',
  ø: 'o',
  ł: 'l',
  '’': "'",
  '‘': "'",
  '`': "'",
  '´': "'",
};

/** Arabic and wide digits as those from 0 to 9. The text keeps its length. */
export const withPlainDigits = (text: string) =>
  text.replace(/[٠-٩０-９]/g, (digit) => String.fromCharCode(48 + (digit.charCodeAt(0) & 15)));

const plainCharacter = (character: string): string =>
  withPlainDigits(ONE_FORM[character] ?? character)
    .normalize('NFKC')
    .toLowerCase()
    .normalize('NFD')
    .replace(MARKS, '')
    .normalize('NFC')
    .replace(/[ةى]/g, (letter) => ONE_FORM[letter] ?? letter);

/** Small letters without accents, and one form of each digit, apostrophe, Chinese and Arabic letter. */
export const plainText = (text: string): string =>
  Array.from(text.normalize('NFC'), plainCharacter).join('');

export interface PlainRequest {
  /** Words with one blank between them. Of the signs, it keeps apostrophes and question marks. */
  text: string;
  /** The words as they were said, of a stretch of `text`. */
  said: (from: number, to: number) => string;
}

const SIGN = /[^\p{L}\p{N}\p{M}'?]/gu;

export function plainRequest(request: string): PlainRequest {
  const source = request.normalize('NFC');
  const starts: number[] = [];
  let text = '';
  let at = 0;
  for (const character of source) {
    const plain = plainCharacter(character).replace(SIGN, ' ');
    const isSecondBlank = plain === ' ' && (text === '' || text.endsWith(' '));
    if (!isSecondBlank) {
      for (let unit = 0; unit < plain.length; unit += 1) starts.push(at);
      text += plain;
    }
    at += character.length;
  }
  starts.push(at);
  return { text, said: (from, to) => source.slice(starts[from], starts[to]) };
}
