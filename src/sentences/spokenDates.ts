import words from './dateWords.json';
import { LETTER, NAMED_DATE } from './marks';
import { plainRequest, plainText } from './plainRequest';

const lists = Object.fromEntries(
  Object.entries(words).map(([name, list]) => [name, list.map(plainText)]),
) as typeof words;

const DAY = `\\d{1,2}(?:st|nd|rd|th|er)?(?![${LETTER}\\d])`;
const IN_DIGITS = '\\d{1,2} \\d{1,2}(?: \\d{4})?(?!\\d)';
const ISO = '\\d{4} \\d{2} \\d{2}(?!\\d)';

const NUMBER = '[\\d一二三四五六七八九十]{1,3} ?';
const EAST_DAY = `(?:${NUMBER}[日号일](?![目间間游차째])|${NUMBER}(?=까지|まで))`;
/** "6月3日から2泊" names its last day, too. */
const NIGHTS = `${NUMBER}[泊박晚](?: ?${NUMBER}[日일天])?`;
const EAST_DATE = `(?:\\d{4} ?[年년] ?)?${NUMBER}[月월] ?${EAST_DAY}`;
const EAST_TO = ' ?(?:から|より|부터|에서|到|至|和|と)? ?';
const EAST_END = ` ?(?:까지|부터|まで|から|起|为止)?(?: ?(?:の|に|で|에|의|的|发|出发)(?=[ ${LETTER}]))?`;
const EAST = [
  `[从自]? ?${EAST_DATE}(?:${EAST_TO}(?:${EAST_DATE}|${EAST_DAY}|${NIGHTS}))?${EAST_END}`,
  // "7月9–13日" names its first day without a sign.
  `${NUMBER}[月월] ?\\d{1,2} ?(?:から|부터|到|至)? ?${EAST_DAY}${EAST_END}`,
  `[从自]? ?${EAST_DAY} ?(?:から|부터|到|至) ?(?:${EAST_DAY}|${NIGHTS})${EAST_END}`,
  // "22일에", "15日に" and "30일 10시" are dates, and "22일" alone is a length.
  `\\d{1,2} ?(?:号|(?:일|日)(?:に|에|の(?=\\d)|(?= ?\\d{1,2} ?[시時点])))`,
].join('|');

/** How a text can write dates with the words that it has. */
function datesOf(text: string): RegExp {
  const any = (list: readonly string[]) =>
    `(?:${list.filter((word) => text.includes(word)).join('|') || '(?!)'})`;
  const month = `${any(lists.months)}(?![${LETTER}])`;
  const the = `(?:${any(lists.the)} )?`;
  const of = `(?:${any(lists.of)} )?`;
  const from = `(?:${any(lists.from)} ${the})`;
  const to = `(?: ${any(lists.to)} | )${the}`;
  const year = `(?: ${of}\\d{4}(?!\\d))?`;
  const date = `(?:${DAY} ${of}${month}${year}|${month} (?:the )?${DAY}${year})`;
  const dates = [
    ISO,
    `${from}?(?:${DAY}${to})?${date}(?:${to}(?:${date}|${DAY}))?`,
    `${from}${IN_DIGITS}(?:${to}${IN_DIGITS})?`,
    `${any(lists.on)} ${DAY}`,
    `${from}${DAY} ${any(lists.to)} ${the}${DAY}`,
    // "I'm there 6th–11th"
    '\\d{1,2}(?:st|nd|rd|th)(?: to| till| until)? \\d{1,2}(?:st|nd|rd|th)',
  ];
  return new RegExp(
    /[a-z\u0620-\u06ff]/.test(text) ? `(?<![${LETTER}\\d])(?:${dates.join('|')})|${EAST}` : EAST,
    'g',
  );
}

function findDates(text: string): RegExpExecArray[] {
  const hasDate = /\d|[一二三四五六七八九十] ?(?:[日号일]|까지|まで)/.test(text);
  return hasDate ? [...text.matchAll(datesOf(text))] : [];
}

const UNTIL = lists.to.filter((word) => !/^(?:and|und|et|y|و)$/.test(word)).join('|');
const SEVERAL_DAYS = new RegExp(
  `\\d\\D*(?:(?<![${LETTER}])(?:${UNTIL})(?![${LETTER}])|から|より|부터|에서|到|至)\\D*\\d|^\\D*\\d{1,2}(?:st|nd|rd|th)? \\d{1,2}(?: [a-z]|st|nd|rd|th)|[月월] ?\\d{1,2}[日号일]? \\d{1,2} ?[日号일]`,
);

/** Whether one of the dates goes from a day to another: "12 to 15 May", but not "3 and 4 May". */
export const hasSpanOfDates = (request: string): boolean =>
  findDates(plainRequest(request).text).some(({ 0: date }) => SEVERAL_DAYS.test(date));

/** A request in which each date is one sign: "from 10 to 14 June from Berlin" leads from Berlin. */
export function markDates(request: string): string {
  const { text, said } = plainRequest(request);
  return findDates(text).reduce(
    (rest, { 0: date, index }) => rest.replace(said(index, index + date.length), ` ${NAMED_DATE} `),
    request.normalize('NFC'),
  );
}
