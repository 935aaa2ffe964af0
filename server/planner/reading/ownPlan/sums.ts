/*
 * Finds prices by a currency code or sign next to a number, and takes them out of a text.
 */
import currencies from '../currencyWords.json';
import { townOfCode } from './ports';

const code = `(?<!\\p{L})(${Object.keys(currencies).join('|')})(?!\\p{L})`;
const sign =
  '\\p{Sc}|(?:[Ee]uros?|[Dd]ollars?)(?!\\p{L})|元|円|ユーロ|ドル|원|유로|달러|ر\\.س|ريال|درهم|يورو|دولار';
/**
 * The colon is barred on both sides so that "10:00" is no amount, while "48,312.00" is matched
 * whole.
 */
const amount = "(?<![\\d:.,])\\d+(?:[ .,']\\d{3}){0,4}(?:[.,]\\d\\d?)?(?![\\d:])";
/**
 * Only codes capture: group 1 before the amount, group 2 behind it.
 */
const sum = new RegExp(`(?:${code}|${sign}) ?${amount}|${amount} ?(?:${code}|${sign})`, 'gu');

/** "MXN 48,312.00", "18.40 €"; but in "MAD 0705" somebody lands in Madrid. */
export const sumsIn = (text: string): string[] =>
  [...text.matchAll(sum)].flatMap(([said, before, after]) =>
    townOfCode(before ?? after ?? '') ? [] : said,
  );

/** A price looks like an hour. */
export const withoutSums = (text: string): string =>
  sumsIn(text).reduce((rest, said) => rest.replace(said, ' '), text);
