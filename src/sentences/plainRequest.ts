import chinese from './chineseForms.json';
import { lately } from './lately';
import { withPlainDigits } from '../wording/plainDigits';

/** Nobody says more before it is clear what is wanted. The rest is detail for whoever carries it out. */
export const LONGEST_READ = 300;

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
  '؟': '?',
};

const forms = new Map<string, string>();

function plainForm(character: string): string {
  const form =
    forms.get(character) ??
    withPlainDigits(ONE_FORM[character] ?? character)
      .normalize('NFKC')
      .toLowerCase()
      .normalize('NFD')
      .replace(MARKS, '')
      .normalize('NFC')
      .replace(/[ةى]/g, (letter) => ONE_FORM[letter] ?? letter);
  forms.set(character, form);
  return form;
}

/** Small letters without accents, and one form of each digit, apostrophe, Chinese and Arabic letter. */
export const plainText = (text: string): string =>
  text
    .normalize('NFC')
    .replace(/[^ -_a-~]/gu, plainForm)
    .toLowerCase();

export interface PlainRequest {
  /** Words with one blank between them. Of the signs, it keeps apostrophes and question marks. */
  text: string;
  /** The words as they were said, of a stretch of `text`. */
  said: (from: number, to: number) => string;
}

const SIGN = /[^\p{L}\p{N}\p{M}'?]/gu;
const ROW = /[ '?]{2}$/;

export const plainRequest = lately((request: string): PlainRequest => {
  const source = request.normalize('NFC');
  const starts: number[] = [];
  let text = '';
  let at = 0;
  for (const character of source) {
    const plain = plainForm(character).replace(SIGN, ' ');
    // Long rows of signs would keep the phrases busy for minutes.
    const isNeedless = plain === ' ' ? /^$| $/.test(text) : /^['?]$/.test(plain) && ROW.test(text);
    if (!isNeedless) {
      for (let unit = 0; unit < plain.length; unit += 1) starts.push(at);
      text += plain;
    }
    at += character.length;
  }
  starts.push(at);
  return { text, said: (from, to) => source.slice(starts[from], starts[to]) };
});

/** A request without some of its words. A sign is left in the place of each stretch. */
export function leaveOut(
  { text, said }: PlainRequest,
  words: { all: (text: string) => RegExpExecArray[] },
  sign: string,
): PlainRequest {
  const places: number[] = [];
  let left = '';
  let at = 0;
  const keep = (to: number) => {
    for (; at < to; at += 1) places.push(at);
  };
  for (const { 0: found, index } of words.all(text)) {
    if (!found) continue;
    left += text.slice(at, index) + sign;
    keep(index);
    places.push(index);
    at = index + found.length;
  }
  left += text.slice(at);
  keep(text.length + 1);
  return { text: left, said: (from, to) => said(places[from] ?? at, places[to] ?? at) };
}
