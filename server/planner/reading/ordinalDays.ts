import days from './ordinalDays.json';

const numbers = new Map(
  Object.values(days).flatMap((list) => list.split('|').map((word, at) => [word, at + 1] as const)),
);
const anyOfThem = (codes: (keyof typeof days)[]) =>
  codes
    .flatMap((code) => days[code].split('|'))
    .sort((one, other) => other.length - one.length)
    .join('|');

const spelt = `(?:ال)?(?:${anyOfThem(['en', 'de', 'fr', 'es', 'ar'])})(?!\\p{L})`;
const day = `(?:${spelt}|\\d\\d?(?:st|nd|rd|th|er|\\.)?(?!\\d))`;
const joint =
  "(?:,? ?(?:-|to|till|until|through|and|bis|und|au|jusqu'au|et|al|a|hasta|y|الي|حتي|و) ?(?:(?:the|zum|le|el) )?)";
const ofMonth = '(?: (?:of|de|من|شهر))* *(?=m\\d+(?!\\d)(?! *-? *(?:we|wo)))';
/** "The first to the fifth of May", but not "the first May weekend" */
const beforeMonth = new RegExp(`(?<!\\p{L})${day}(?:${joint}${day})?${ofMonth}`, 'gu');
const eachSpelt = new RegExp(`(?<!\\p{L})${spelt}`, 'gu');

/** "May third" */
const afterMonth = new RegExp(
  `(?<=(?<!\\p{L})(?:may|m\\d+) +(?:the )?)(?:${anyOfThem(['en'])})(?= *(?:$|[,.;-]|(?:to|till|until|through|and|for|with|in)(?!\\p{L})))`,
  'gu',
);
/** "오월 삼일부터 칠일까지" */
const korean = new RegExp(`(?<=m\\d+ [^,.]{0,8})(?<!\\p{L})(?:${anyOfThem(['ko'])})(?!간)`, 'gu');

const numberOf = (word: string) => numbers.get(word.replace(/^ال/, ''))!;

/** Text in which months are marked, with figures for the days that are written out beside them. */
export const withDayFigures = (text: string): string =>
  text
    .replace(beforeMonth, (said) =>
      said
        .replace(eachSpelt, (word) => String(numberOf(word)))
        .replace(/(?<=\d) *(?:من|شهر| )+$/u, ' '),
    )
    .replace(afterMonth, (word) => String(numberOf(word)))
    .replace(korean, (word) => `${numberOf(word)}일`);

/** "May" is a month only beside a day. */
export const withMayFigures = (text: string): string =>
  text.replace(afterMonth, (word) => String(numberOf(word)));
