import { clocksIn } from '../../../../src/wording/clocks';
import { allCities } from '../../guide/places';
import { townNamed } from '../../guide/towns';
import { has } from '../../words/lexicon';
import { anyOf, plainText } from '../../words/plainText';
import { knownNames } from '../gazetteer';
import { markMonths } from '../markMonths';
import { readDates } from '../readDates';
import airportNames from './airportNames.json';
import airportTowns from './airportTowns.json';
import { anyWeekday } from './dayHeading';
import words from './flightWords.json';
import { isAside } from './paperwork';
import { hotelIn, houseIn } from './readBookings';
import { addresses } from './travellers';
import { isSameTown, type Town } from './townsOfDays';

/** What a line of a booking says of a flight, each in its order. */
export interface FlightLine {
  ports: Town[];
  dates: string[];
  /** In minutes after midnight. */
  clocks: number[];
  /** How many days after it leaves it lands, where that is told. */
  daysLater: number;
  /** "Return 7 May 18:00" */
  isReturn: boolean;
  /** What it says beside its dates, as plain text. */
  rest: string;
}

const anywhere = { countries: [] };

const anyWord = (list: string) => new RegExp(anyOf(list.split('|')), 'u');
const returns = anyWord(words.returns);
const nextDay = anyWord(words.nextDay);
const plusDays = /\+ ?([12])(?!\d)(?: ?(?:day|tag|jour|dia|天|日|일))?/u;
const codes = new Map<string, string>(
  Object.entries(airportTowns).flatMap(([town, some]) =>
    some.split(' ').map((code) => [code, town] as const),
  ),
);

const townOfCode = (code: string): string | undefined =>
  codes.get(code) ??
  allCities().find((city) => city.airports.some(({ iata }) => iata === code))?.city;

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

/** A code alone, and no part of "SAN FRANCISCO". */
const airportCode = /(?<!\p{Lu}{4,} )(?<![\p{L}\d])[A-Z]{3}(?![\p{L}\d])(?! \p{Lu}{4,})/gu;
/** "Jeju Air", "上海航空" */
const airline = /^ ?(?:air(?:lines?|ways)?(?!\p{L})|항공|航空)/u;

/** The city whose airport bears the name of a town beside it, as Seoul's does that of Incheon. */
function portOf(name: string): Town | null {
  const place = knownNames().places.get(name);
  if (place?.type === 'city') return place;
  const town = place?.type === 'town' ? place.town : place ? null : townNamed(name, anywhere);
  if (!town) return null;
  const city =
    !(town.name in airportTowns) &&
    allCities().find(({ airports }) => airports.some((port) => port.name.startsWith(town.name)));
  return city ? { type: 'city', city } : { type: 'town', town };
}

/** "Haneda", also where nobody says that it is in Tokyo. */
const townsOfAirports = new Map(
  Object.entries(airportNames).flatMap(([town, names]) =>
    names.split('|').map((name) => [plainText(name), town] as const),
  ),
);

let anyPort: RegExp | undefined;

function portsIn(line: string): Town[] {
  const named = plainText(
    line.replace(airportCode, (code) => (townOfCode(code) ? `§${townOfCode(code)}§` : code)),
  );
  anyPort ??= new RegExp(
    `§([^§]+)§|${anyOf([...townsOfAirports.keys()])}|${knownNames().pattern.source}`,
    'gu',
  );
  const ports = [...named.matchAll(anyPort)].flatMap(({ 0: name, 1: town, index }) =>
    airline.test(named.slice(index + name.length))
      ? []
      : (portOf(town ?? plainText(townsOfAirports.get(name) ?? name)) ?? []),
  );
  return ports.filter((port, at) => at === 0 || !isSameTown(port, ports[at - 1]!));
}

/** Separators between flights that stand in one line. */
const betweenFlights = /\s*[;；|]\s*|\s+\/\s+(?=.*\d:\d\d)(?<=\d:\d\d.*)/u;

/** "Hotel: York House, Lisbon", "3 to 7 May, 4 nights" */
function isOfHotel(line: string): boolean {
  const plain = plainText(line);
  const isStay = has(plain, 'night') && !/\d:\d\d/.test(plain);
  return isStay ? portsIn(line).length < 2 : !!(hotelIn(line) ?? houseIn(line));
}

/** "Paris - Rome 3 May 9:00, return 7 May 18:00" as two lines. */
function beforeReturn(line: string): string[] {
  const parts = line.split(/\s*[,،、。.]\s+/u);
  const at = parts.findIndex((part) => returns.test(plainText(part)));
  return at > 0 ? [parts.slice(0, at).join(', '), parts.slice(at).join(', ')] : [line];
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
    .flatMap((line) => line.split(betweenFlights).flatMap(beforeReturn))
    .map(withShortDays)
    .map((piece) => piece.replace(slashed, `${day}.${first}.$3`).replace(yearFirst, '$1-$2-$3'))
    .flatMap((piece) => thereAndBack(readLine(piece, today)));
}

/** "BER-LIS 7 May 6:30, LIS-BER 11 May 10:00" as two lines. */
function thereAndBack(line: FlightLine): FlightLine[] {
  const { ports, dates, clocks } = line;
  const [from, to, home] = ports;
  if (ports.length !== 3 || dates.length !== 2 || !isSameTown(from!, home!)) return [line];
  const half = Math.ceil(clocks.length / 2);
  return [
    { ...line, ports: [from!, to!], dates: [dates[0]!], clocks: clocks.slice(0, half) },
    { ...line, ports: [to!, home!], dates: [dates[1]!], clocks: clocks.slice(half) },
  ];
}

function readLine(line: string, today: string): FlightLine {
  const dates: string[] = [];
  let isShort = false;
  const plain = plainText(line).replace(lasting, ' ');
  const spelt = plain
    .replace(anyWeekday, ' ')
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
    clocks: clocksIn(timed).map(({ minutes }) => minutes),
    daysLater,
    isReturn: returns.test(plain),
    rest: undated,
  };
}
