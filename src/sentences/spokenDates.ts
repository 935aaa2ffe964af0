import words from './dateWords.json';
import { NAMED_DATE } from './phrases';
import { plainRequest, plainText } from './plainRequest';

const any = (list: readonly string[]) => `(?:${list.map(plainText).join('|')})`;
const MONTH = `${any(words.months)}(?!\\p{L})`;
const FROM = `(?:${any(words.from)} (?:${any(words.the)} )?)`;
const TO = `(?: ${any(words.to)} | )(?:${any(words.the)} )?`;
const DAY = '\\d{1,2}(?:st|nd|rd|th|er)?(?![\\p{L}\\d])';
const YEAR = `(?: (?:${any(words.of)} )?\\d{4}(?!\\d))?`;
const DATE = `(?:${DAY} (?:${any(words.of)} )?${MONTH}${YEAR}|${MONTH} (?:the )?${DAY}${YEAR})`;
const IN_DIGITS = '\\d{1,2} \\d{1,2}(?: \\d{4})?(?!\\d)';

const NUMBER = '[\\d一二三四五六七八九十]{1,3} ?';
const EAST_DAY = `(?:${NUMBER}[日号일](?![目間间游차째])|${NUMBER}(?=까지|まで))`;
const EAST_DATE = `(?:\\d{4} ?[年년] ?)?${NUMBER}[月월] ?${EAST_DAY}`;
const EAST_TO = ' ?(?:から|より|부터|에서|到|至|和|と)? ?';
const EAST_END =
  ' ?(?:까지|부터|まで|から|起|为止)?(?: ?(?:の|に|で|에|의|的|发|出发)(?=[ \\p{L}]))?';

const dates = new RegExp(
  [
    '\\d{4} \\d{2} \\d{2}(?!\\d)',
    `${FROM}?(?:${DAY}${TO})?${DATE}(?:${TO}(?:${DATE}|${DAY}))?`,
    `${FROM}${IN_DIGITS}(?:${TO}${IN_DIGITS})?`,
    `${any(words.on)} ${DAY}`,
    `${FROM}${DAY} ${any(words.to)} (?:${any(words.the)} )?${DAY}`,
  ]
    .map((date) => `(?<![\\p{L}\\d])${date}`)
    .concat([
      `[从自]? ?${EAST_DATE}(?:${EAST_TO}(?:${EAST_DATE}|${EAST_DAY}))?${EAST_END}`,
      `[从自]? ?${EAST_DAY} ?(?:から|부터|到|至) ?${EAST_DAY}${EAST_END}`,
    ])
    .join('|'),
  'gu',
);

/** A request in which each date is one sign: "from 10 to 14 June from Berlin" leads from Berlin. */
export function markDates(request: string): string {
  const { text, said } = plainRequest(request);
  return [...text.matchAll(dates)].reduce(
    (rest, { 0: date, index }) => rest.replace(said(index, index + date.length), ` ${NAMED_DATE} `),
    request.normalize('NFC'),
  );
}
