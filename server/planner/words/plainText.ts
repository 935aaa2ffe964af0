import chinese from '../../../src/sentences/chineseForms.json';
import signs from './chineseSigns.json';

/** Text for comparing: small letters, no accents, one form of each digit and of each Arabic letter. */
export function plainText(text: string): string {
  return text
    .normalize('NFKC')
    .toLowerCase()
    .normalize('NFD')
    .replace(/[\u0300-\u036f\u064b-\u0652\u0640\u0654\u0655]/g, '')
    .normalize('NFC')
    .replace(/[أإآٱ]/g, 'ا')
    .replace(/ة/g, 'ه')
    .replace(/ى/g, 'ي')
    .replace(/[٠-٩]/g, (digit) => String(digit.charCodeAt(0) - 0x660))
    .replace(/[’‘`´]/g, "'")
    .replace(/[‐‑‒–—−~〜～]/g, '-')
    .replace(/\s+/g, ' ')
    .trim();
}

export const escaped = (word: string) => word.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');

/** "5 d" are days, and the "d'" of "d'une semaine" is none. */
const whole = (word: string) => (/^[a-z]$/.test(word) ? `${word}(?!')` : escaped(word));

/**
 * How a script sets off its words. Arabic joins short particles to the front of a word, Japanese runs
 * on but changes its letters, and Chinese and Korean words may stand anywhere.
 */
const scripts: { letters: RegExp; before: string; after: string }[] = [
  {
    letters: /^[\p{Script=Latin}\d]/u,
    before: '(?<![\\p{Script=Latin}\\d])',
    after: '(?![\\p{Script=Latin}\\d])',
  },
  {
    letters: /^\p{Script=Arabic}/u,
    before: '(?<=(?<!\\p{L})(?:[وفبلك]{0,2}|[وفبك]?ال|لل))',
    after: '(?!\\p{L})',
  },
  { letters: /^[ァ-ヴー]+$/u, before: '(?<![ァ-ヴー])', after: '(?![ァ-ヴー])' },
  { letters: /./u, before: '', after: '' },
];

/** Most places of a text begin none of these words, and that is soonest told by the first letter. */
const begin = (words: string[]) =>
  `(?=[${[...new Set(words.map(([first]) => first.replace(/[\]\\^-]/, '\\$&')))].join('')}])`;

/** The source of a pattern for any of these words, each standing as a word of its script does. */
export function anyOf(words: string[]): string {
  const plain = [...new Set(words.map(plainText))].sort((a, b) => b.length - a.length);
  const parts = scripts.flatMap((script) => {
    const own = plain.filter(
      (word) => scripts.find(({ letters }) => letters.test(word)) === script,
    );
    if (own.length === 0) return [];
    return [`${begin(own)}${script.before}(?:${own.map(whole).join('|')})${script.after}`];
  });
  return parts.length > 0 ? `(?:${parts.join('|')})` : '(?!)';
}

/** No word is so long, and the search for words takes the square of their length. */
const endlessWord = /[\p{L}\p{N}\p{M}]{80}/gu;

/** A text of which every word ends. */
export const withEndingWords = (text: string): string => text.replace(endlessWord, '$& ');

const simplified = new Map([
  ...Array.from(signs.toSimplified.matchAll(/(.)(.)/gu), ([, sign, form]) => [sign, form] as const),
  ...Array.from(chinese.traditional, (sign, at) => [sign, chinese.simplified[at]] as const),
]);

/** Japanese writes some of these signs too, beside its own. */
const japanese = /[\u3040-\u30ff泊駅円]|日間/u;

/** "首爾四日" as "首尔四日", the script in which Chinese words and names are listed; Osaka keeps its own. */
export const inSimplifiedChinese = (text: string): string =>
  japanese.test(text)
    ? text
    : text.replace(/大阪|\p{Script=Han}/gu, (sign) => simplified.get(sign) ?? sign);
