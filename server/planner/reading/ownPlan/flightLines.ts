import { clocksIn } from '../../../../src/wording/clocks';
import { has } from '../../words/lexicon';
import { anyOf, plainText } from '../../words/plainText';
import { markMonths } from '../markMonths';
import { readDates } from '../readDates';
import { spokenHours } from '../spokenHours';
import { withoutWeekdays } from './dayHeading';
import words from './flightWords.json';
import { flightNumbersIn, withoutFlightNumbers } from './flightNumbers';
import { isAside, isPrice } from './paperwork';
import { type Port, portsIn } from './ports';
import { hotelIn, houseIn } from './readBookings';
import { withoutSums } from './sums';
import { addresses } from './travellers';
import { isSameTown } from './townsOfDays';

/** What a line of a booking says of a flight, each in its order. */
export interface FlightLine {
  ports: Port[];
  dates: string[];
  /** In minutes after midnight. */
  clocks: number[];
  /** How many days after it leaves it lands, where that is told. */
  daysLater: number;
  /** "TP 1352" */
  numbers: string[];
  /** "Return 7 May 18:00" */
  isReturn: boolean;
  /** What it says beside its dates, as plain text. */
  rest: string;
}

/** What two lines tell of one flight. */
export const together = (line: FlightLine, next: FlightLine): FlightLine => ({
  ...line,
  ports: [...line.ports, ...next.ports],
  dates: [...line.dates, ...next.dates],
  clocks: [...line.clocks, ...next.clocks],
  numbers: [...line.numbers, ...next.numbers],
  daysLater: line.daysLater || next.daysLater,
  rest: `${line.rest} ${next.rest}`,
});

const anyWord = (list: string) => new RegExp(anyOf(list.split('|')), 'u');
const returns = anyWord(words.returns);
const nextDay = anyWord(words.nextDay);
const plusDays = /\+ ?([12])(?!\d)(?: ?(?:day|tag|jour|dia|天|日|일))?/u;
/** "12MAR27", "7 May 27" */
const shortYear = /(?<!\d)(\d{1,2}) ?(\p{L}{3,9})\.? ?'?(\d{2})(?![\d:.h])/gu;
/** "12MAR" */
const joinedDay = /(?<![\d\p{L}])(\d\d)(\p{L}{3})(?!\p{L})/gu;
/** "0700 1100", as it stands beside such a date. */
const joinedClock = /(?<![\d/.-])([01]\d|2[0-3])([0-5]\d)(?![\d/.-])/g;

const month = '\\p{L}{3,10}\\.?';
/** "Rome 5 May" holds no "Rome 5", so months that come first are looked for last. */
const datePatterns = [
  [
    '\\d{4}[-/.年년] ?\\d{1,2}[-/.月월] ?\\d{1,2}[日일]?',
    '\\d{1,2}[./-]\\d{1,2}[./-]\\d{4}',
    '\\d{1,2}\\.\\d{1,2}\\.(?!\\d)',
    '\\d{1,2}[月월] ?\\d{1,2}[日일]?',
    `\\d{1,2}(?:st|nd|rd|th|er|\\.)? ?(?:de |of )?${month}(?:,? (?:de )?\\d{4}(?!\\d))?`,
  ].join('|'),
  `${month} \\d{1,2}(?:st|nd|rd|th)?(?![\\d:.])(?:,? \\d{4})?`,
].map((source) => new RegExp(`(?<!\\d)(?:${source})`, 'gu'));

const slashed = /(?<!\d)(\d{1,2})\/(\d{1,2})\/(\d{4})/g;
/** "14/5" */
const slashedDay = /(?<![\d/])(\d{1,2})\/(\d{1,2})(?![\d/])/g;
const yearFirst = /(?<!\d)(\d{4})[./](\d\d?)[./](\d\d?)(?!\d)/g;
/** "2h 05min" in the air */
const lasting =
  /(?<![\d:])\d{1,2} ?(?:h|hrs?|std\.?|hours?|時間|小时|시간|ساعه?) ?\d{1,2} ?(?:m|min\p{L}*|分钟?|분|دقيقه?)(?!\p{L})/gu;

/** "5/13/2027", or as who says "5 pm" writes it. */
const isMonthFirst = (text: string) =>
  /(?<!\d)\d{1,2}\/(?:1[3-9]|2\d|3[01])\/\d{4}/.test(text) ||
  (/\d ?[ap]m\b/i.test(text) && !/(?<!\d)(?:1[3-9]|2\d|3[01])\/\d{1,2}\/\d{4}/.test(text));

/** "Edinburgh, 9 to 12 January" tells of a stay, and the next sentence of the flights. */
function isOfStay(piece: string, today: string): boolean {
  if (/\d[:.h]\d\d/.test(piece) || flightNumbersIn(piece).length) return false;
  return (readDates(plainText(piece), today).days ?? 0) > 1 && portsIn(piece).length === 1;
}

/** Separators between flights that stand in one line. */
const betweenFlights = /\s*[;；|]\s*|\s+\/\s+(?=.*\d:\d\d)(?<=\d:\d\d.*)/u;

/** "Hotel: York House, Lisbon", "3 to 7 May, 4 nights" */
function isOfHotel(line: string): boolean {
  const plain = plainText(line);
  const isStay = has(plain, 'night') && !/\d:\d\d/.test(plain);
  return isStay ? portsIn(line).length < 2 : !!(hotelIn(line) ?? houseIn(line));
}

/** But not "St. Petersburg" */
export const sentenceEnd = /(?<=[\p{L}\d]{3})[.!]\s+(?=\p{Lu})|[。！]\s*/u;

const pause = /\s*[,،、。.]\s+/gu;

/** "Paris - Rome 3 May 9:00, return 7 May 18:00" as two lines. */
export function beforeReturn(line: string): string[] {
  const pauses = [...line.matchAll(pause)];
  const cut = pauses.find(({ 0: mark, index }, at) =>
    returns.test(plainText(line.slice(index + mark.length, pauses[at + 1]?.index))),
  );
  return cut ? [line.slice(0, cut.index), line.slice(cut.index + cut[0].length)] : [line];
}

/** What the lines of a booking tell of flights. */
export function flightLines(lines: string[], today: string): FlightLine[] {
  const text = lines.join('\n');
  const isEastern = /[\p{Script=Han}\p{Script=Hangul}]/u.test(text);
  const shortDay = isEastern ? '$1月$2日' : '$1.$2.';
  const withShortDays = (piece: string) =>
    /20\d\d/.test(text) ? piece : piece.replace(slashedDay, shortDay);
  const [day, first] = isMonthFirst(text) ? ['$2', '$1'] : ['$1', '$2'];
  return lines
    .filter((line) => !isAside(line) && !isOfHotel(line))
    .filter((line) => /\d:\d\d/.test(line) || !addresses(line))
    .filter((line) => !isPrice(line) || portsIn(line).length > 1)
    .flatMap((line) => line.split(sentenceEnd))
    .flatMap((line) => line.split(betweenFlights).flatMap(beforeReturn))
    .map(withShortDays)
    .map((piece) => piece.replace(slashed, `${day}.${first}.$3`).replace(yearFirst, '$1-$2-$3'))
    .filter((piece) => !isOfStay(piece, today))
    .flatMap((piece) => thereAndBack(readLine(piece, today)));
}

/** "BER-LIS 7 May 6:30, LIS-BER 11 May 10:00" as two lines. */
function thereAndBack(line: FlightLine): FlightLine[] {
  const { ports, dates, clocks } = line;
  const [from, to, home] = ports;
  if (ports.length !== 3 || dates.length !== 2 || !isSameTown(from, home)) return [line];
  const half = Math.ceil(clocks.length / 2);
  return [
    { ...line, ports: [from, to], dates: [dates[0]], clocks: clocks.slice(0, half) },
    { ...line, ports: [to, home], dates: [dates[1]], clocks: clocks.slice(half) },
  ];
}

function readLine(line: string, today: string): FlightLine {
  const dates: string[] = [];
  let isShort = false;
  // "AM 0107" is no hour, nor is "18.40 EUR".
  const plain = plainText(withoutFlightNumbers(withoutSums(line))).replace(lasting, ' ');
  const spelt = withoutWeekdays(plain)
    .replace(joinedDay, (said, day: string, name: string) => {
      if (!/m\d/.test(markMonths(`1 ${name}`))) return said;
      isShort = true;
      return `${day} ${name} `;
    })
    .replace(shortYear, (said, day: string, name: string, year: string) => {
      // "من 6 إلى 10"
      if (!/m\d/.test(markMonths(`1 ${name}`))) return said;
      isShort = true;
      return `${day} ${name} 20${year}`;
    });
  const undated = datePatterns.reduce(
    (left, pattern) =>
      left.replace(pattern, (said) => {
        // "arrivée 08h15"
        if (/^\p{L}/u.test(said) && !/m\d/.test(markMonths(said))) return said;
        const { fromDate } = readDates(said, today);
        if (!fromDate) return said;
        dates.push(fromDate);
        return ' , ';
      }),
    spelt,
  );
  const daysLater = Number(plusDays.exec(undated)?.[1] ?? nextDay.test(undated));
  const told = undated.replace(plusDays, ' ');
  const timed = isShort ? told.replace(joinedClock, '$1:$2') : told;
  return {
    ports: portsIn(line),
    dates,
    clocks: clocksIn(spokenHours(timed)).map(({ minutes }) => minutes),
    daysLater,
    numbers: flightNumbersIn(line),
    isReturn: returns.test(plain),
    rest: undated,
  };
}
