import { phraseAt } from './phraseAt';
import { isBetween, isNumbered, push, type Reading } from './reading';

export function readLength(reading: Reading, at: number): number {
  const long = reading.lengths.find(({ index }) => index === at);
  if (!long) return 0;
  const said = reading.plain.slice(at, at + long.length);
  push(reading, [{ is: 'length', value: long.minutes }], said);
  return long.length;
}

export function readHour(reading: Reading, at: number): number {
  const hour = isNumbered(reading) ? undefined : reading.hours.find(({ index }) => index === at);
  if (!hour) return 0;
  const known = phraseAt(reading, at);
  // "晚一点" is later, and not at one in the evening; "中午饭" is lunch, and not noon.
  const isOther =
    !!known && (/^(?:later|earlier)$/.test(known.found[0].is) || known.end - at > hour.length);
  if (isOther) return 0;
  const said = reading.plain.slice(at, at + hour.length);
  push(reading, [{ is: 'hour', value: { at: hour.at, isExact: hour.isExact } }], said);
  return hour.length;
}

/** "m5" */
export function readMonth(reading: Reading, at: number): number {
  const month = /^m(\d+)(?!\p{L})/u.exec(reading.plain.slice(at));
  if (!month) return 0;
  push(reading, [{ is: 'month', value: Number(month[1]) }], month[0]);
  return month[0].length;
}

/** "3rd", and "3." where a word follows */
const isNth = (rest: string, figure: string) =>
  rest.startsWith(figure) &&
  isBetween(rest, figure.length) &&
  (!figure.endsWith('.') || /^ ?\p{L}|^$/u.test(rest.slice(figure.length)));

/** "Dinner 730": no year ends in a quarter of an hour, and no trip lasts so many days. */
const runTogether = /^(?:[6-9]|1\d|2[0-3])(?:00|15|30|45)$/;
const hourOf = (figure: string) => ({
  at: Number(figure.slice(0, -2)) * 60 + Number(figure.slice(-2)),
  isExact: Number(figure) >= 1300,
});

/** "Le 7" is a day of the month, where none is named. */
const isDate = ({ plain, words }: Reading, at: number) =>
  !/^\d+ (?:de )?m\d/.test(plain.slice(at)) &&
  words.dates.some((word) => ` ${plain.slice(0, at)}`.endsWith(` ${word} `));

export function readFigure(reading: Reading, at: number): number {
  const rest = reading.plain.slice(at);
  const [, figure] = /^(\d+)(?!\d)/.exec(rest) ?? [];
  if (!figure) return 0;
  const end = isNumbered(reading)
    ? undefined
    : reading.words.nth.find((letters) => isNth(rest, figure + letters));
  const said = figure + (end ?? '');
  const is = end ? 'ordinal' : isDate(reading, at) ? 'figure' : 'number';
  if (runTogether.test(figure)) push(reading, [{ is: 'hour', value: hourOf(figure) }], figure);
  else push(reading, [{ is, value: Number(figure) }], said);
  return said.length;
}
