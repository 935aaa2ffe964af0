/*
 * Rewrites the ways in which a plain request names days into signs such as "day 2 and day 3".
 * Counted edges ("the last two days") go first, then numbers that share a later noun, and
 * withNumbers takes what is left. After that, a bare number that follows a day becomes a day
 * itself. Spans are filled in and rows joined at the end, since both patterns need "day" on either
 * side.
 */
import { numberSource } from '../../../planner/words/lexicon';
import { asks, patternsOf } from './changeWords';
import { dayNoun, dayNumber, ordinal, valueOf, withNumbers } from './daysNamed';

const and = '(?:,|、|・|&|and|plus|und|sowie|et|y|e|و|和|跟|与|及|と|하고|이?랑|[과와])';
const to =
  "(?:-|to|till|until|through|bis|a|al|au|hasta|jusqu'au|から|至|到|부터|에서|الي|حتي)(?: zum)?";
const article = '(?:(?:on|the|den|der|dem|am|an|le|les|el|los|في|also|auch|aussi|tambien) )*';
const eastern = '(?:日目|일차|天)';
const span = (source: string) => `(?: ${source} |-|(?<=\\d|차|目|天) ?${source} ?)${article}`;
const row = `(?:(?: ?${and}){1,2} ?)${article}`;
const days = `(?:${dayNoun}(?!\\p{L})|日間?(?!目)|天|일(?!차)|날)`;

/** A number of days, which is no hour and counts nothing else. */
const alone = `(?![\\d:.]*\\d|\\.? ?(?:am|pm|uhr|h|heures?|o'clock|点|時|시)(?!\\p{L})|\\.? ?${patternsOf('stops', 'museums', 'worship', 'gardens', 'castles', 'parks', 'markets')})`;
const articles = /^(?:an?|une?|una|eine?n?)$/;

const first = patternsOf('first');
const last = patternsOf('last');
const count = `(${numberSource}|beiden|both)`;
/**
 * The count stands after the edge or before it: "first two days", "deux premiers jours". Words
 * that mean two days by themselves have groups of their own, so a match fills one of four.
 */
const countedAt = (edge: string) =>
  new RegExp(
    `(?:${edge} ?の?${count} ?${days}|${count} ${edge} ${days}|${edge} ?(이틀|يومين)|(اليومين) ${edge})`,
    'gu',
  );
/**
 * The position serves as isLast in withEdges: 0 for the first days, 1 for the last.
 */
const edges = [countedAt(first), countedAt(last)] as const;
const theLast = new RegExp(`${last} ?の?(?:${days})|(?<!\\p{L})${dayNoun} ${last}`, 'gu');

const listed = (from: number, to: number) =>
  ` ${Array.from({ length: Math.max(0, to - from + 1) }, (_, at) => `day ${from + at}`).join(' and ')} `;

/** "The first two days" as "day 1 and day 2". */
export const withEdges = (plain: string, length: number): string =>
  edges
    .reduce(
      (text, pattern, isLast) =>
        text.replace(pattern, (all: string, ...found: (string | undefined)[]) => {
          // A word that valueOf finds no number for counts as 2. In a trip of 5 days, "last two
          // days" starts at 5 - 2 + 1, which gives day 4 and day 5. A count beyond the trip stays
          // as written.
          const number = valueOf(found.slice(0, 4).find(Boolean)!) || 2;
          if (number < 2 || number > length) return all;
          return isLast ? listed(length - number + 1, length) : listed(1, number);
        }),
      plain,
    )
    .replace(theLast, ` day ${length} `);

/** "First and third day", "第1和第3天": the noun follows the last of them. */
const before = [
  new RegExp(`(${ordinal})(?=${row}(?:${ordinal}${row})*${ordinal} ${dayNoun}(?!\\p{L}))`, 'gu'),
  new RegExp(
    `(?<!\\d)(\\d{1,2})(?:\\.|e|er|eme|st|nd|rd|th)(?=${row}\\d{1,2}(?:\\.|e|er|eme|st|nd|rd|th) ${dayNoun}(?!\\p{L}))`,
    'gu',
  ),
  new RegExp(
    `第?(${numberSource})(?=(?:${row}|${span(to)})第?(?:${numberSource}) ?${eastern})`,
    'gu',
  ),
];
const after = new RegExp(`(day \\d+)( ?)(${span(to)}|${row})(${dayNumber})${alone}`, 'u');
const spans = new RegExp(`day (\\d+) ?${span(to)}day (\\d+)(?: ?(?:まで|까지))?`, 'gu');
/**
 * The days themselves stay outside the match, so one day can end a pair and begin the next.
 */
const rows = new RegExp(`(?<=day \\d+)(?:${row}| )(?=day \\d)`, 'gu');

const isSpan = new RegExp(`^${span(to)}$`, 'u');
const several = /(?<!\p{L})(?:days|tagen?|tage|jours|dias)(?!\p{L})/u;

const tidy = (text: string) => text.replace(/\s+/g, ' ').trim();

/** A plain request in which every day has its number, and those that belong together "and" between them. */
export function listedDays(plain: string, length: number): string {
  let text = withEdges(plain, length);
  for (const pattern of before)
    text = text.replace(pattern, (_, word: string) => ` day ${valueOf(word)} `);
  text = tidy(withNumbers(text));
  const isMoved = asks(plain, 'move', 'later', 'earlier') && !several.test(plain);
  // "Day 2, 3 and 4" takes two passes: 3 becomes day 3, and from there 4 becomes day 4. Each
  // search starts at the beginning again, as the pattern has no g flag.
  for (let found = after.exec(text); found; found = after.exec(text)) {
    const [all, day, , between, word] = found;
    // "Move dinner on day 2 to 8", and not "days 2 to 4"
    const isHour = isMoved && isSpan.test(between!);
    const number = articles.test(word!) || isHour ? 0 : valueOf(word!);
    // A sign in place of the blank keeps it from being found again.
    const next = number
      ? `${day} ${between} day ${number} `
      : `${day}\u0000${all.slice(day!.length + 1)}`;
    text = tidy(text.slice(0, found.index) + next + text.slice(found.index + all.length));
  }
  text = tidy(text.replaceAll('\u0000', ' '));
  return tidy(
    text
      .replace(spans, (_, from: string, until: string) => listed(Number(from), Number(until)))
      .replace(rows, ' and '),
  );
}
