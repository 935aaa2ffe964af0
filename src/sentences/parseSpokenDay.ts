import words from './dayWords.json';
import { withPlainDigits } from '../wording/plainDigits';
import { plainText } from './plainRequest';

export interface SpokenDay {
  /** From 1. */
  day: number;
  /** The words that named it, as they stand in the request. */
  phrase: string;
}

const plainKeys = (table: Record<string, number>) =>
  new Map(Object.entries(table).map(([word, number]) => [plainText(word), number]));
const numbers = plainKeys(words.numbers);
const chinese = plainKeys(words.chinese);
const korean = plainKeys(words.korean);
const arabic = plainKeys(words.arabic);

function readChinese(numeral: string): number | null {
  if (/^\d+$/.test(numeral)) return Number(numeral);
  const ten = numeral.indexOf('十');
  if (numeral.length === 1) return chinese.get(numeral) ?? null;
  if (ten < 0) return null;
  const tens = ten === 0 ? 1 : (chinese.get(numeral[ten - 1] ?? '') ?? 0);
  return tens * 10 + (chinese.get(numeral[ten + 1] ?? '') ?? 0) || null;
}

/** A number in digits, or one up to twenty in words. German ones may end in "r" or "n". */
export const readNumber = (word: string): number | null => {
  const plain = plainText(word);
  if (/^\d+$/.test(plain)) return Number(plain);
  return (
    numbers.get(plain) ??
    numbers.get(plain.replace(/[nr]$/, '')) ??
    korean.get(plain) ??
    arabic.get(plain) ??
    readChinese(plain)
  );
};

const LETTER = 'a-zà-ÿ';
/** "The day once we land" is no eleventh, which "el día once" is. */
const DAY = `(?:day(?!\\s+once)|día|dia|jour|journée|tag)(?![${LETTER}\\d_])`;
const START = `(?<![${LETTER}\\d_])`;
const ordinals = words.ordinals.flatMap((word) => [word, word.replace(/è/g, 'e')]).join('|');

/** "لليوم الرابع": "to the" takes the place of the article. */
const ARABIC_DAY = '(?:اليوم|(?<=لل)يوم)';

/** From the clearest to the vaguest. The first group is the number. */
const patterns = [
  `${START}${DAY}\\s+(\\d{1,2}|[${LETTER}]+)(?![${LETTER}\\d_])`,
  `(?<!\\d)(\\d{1,2})(?:st|nd|rd|th|er|ère|e|ème|º|°|\\.)\\s*${DAY}`,
  `${START}((?:${ordinals})[nr]?)\\s+${DAY}`,
  '第\\s*(\\d+|[一二两兩三四五六七八九十]+)\\s*[天日]',
  '(\\d+|[一二三四五六七八九十]+)\\s*日目',
  '(\\d{1,2})\\s*일\\s*[차째]',
  `(${Object.keys(words.korean).join('|')})\\s*(?:번\\s*)?째\\s*날`,
  `${ARABIC_DAY}\\s+(\\d{1,2})(?!\\d)`,
  `${ARABIC_DAY}\\s+(ال\\p{L}+)`,
].map((source) => new RegExp(source, 'giu'));

/** "el día 3 de mayo" is a date. */
const DATE = new RegExp(`^\\s+(?:de |of |du )?(?:${words.months.join('|')})(?![${LETTER}])`, 'i');

/** The day of a trip that a request names, such as "day three" or "第三天". */
export function parseSpokenDay(text: string): SpokenDay | null {
  const request = withPlainDigits(text);
  for (const pattern of patterns) {
    for (const found of request.matchAll(pattern)) {
      const day = readNumber(found[1] ?? '');
      const end = found.index + found[0].length;
      if (!day || day > 60 || DATE.test(request.slice(end))) continue;
      return { day, phrase: text.slice(found.index, end) };
    }
  }
  return null;
}
