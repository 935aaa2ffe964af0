import { addDays } from '../../guide/calendar';
import { wordsOf } from '../../words/lexicon';
import { plainText } from '../../words/plainText';
import { readDates } from '../readDates';
import { findNamed } from '../gazetteer';
import { afterPlain } from './rawText';

/** A stay as its confirmation tells it. */
export interface Booking {
  name: string | null;
  bookingNumber: string | null;
  fromDate: string;
  toDate: string;
  /** The lines that tell of it. */
  text: string;
}

const label = new RegExp(`^(?:${wordsOf('lodging')} ?: ?|${wordsOf('sleepsAt')} ?:? ?(?!$))`, 'u');
const number = new RegExp(`${wordsOf('bookingNumber')}[ :#.]*([a-z0-9][a-z0-9.-]{3,})`, 'u');

/** "Your stay at Hotel Mundial is confirmed" */
const capital = "\\p{Lu}[\\p{L}'’&-]*";
const more = `(?: (?:de|da|do|del|della|di|du|la|le|${capital}))`;
const house =
  'Hotel|Hostel|Hôtel|Inn|Resort|Pousada|Guesthouse|Apartments|Riad|Ryokan|Pension|Gasthof|Suites|Lodge|Albergo';
const named = new RegExp(
  `(?:${capital}${more}{0,3} )?(?:${house})(?!\\p{L})(?:${more}{0,3} ${capital})?`,
  'u',
);

const anyHouse = `(?:${house}|hotel|hôtel|hostel)(?!\\p{L})`;
const afterHouse = new RegExp(`${anyHouse}${more}{0,3} ${capital}`, 'u');
const beforeHouse = new RegExp(`${capital}${more}{0,3} ${anyHouse}`, 'u');

/** "롯데호텔", "新宿王子酒店" */
const easternHouse =
  /[\p{Script=Hangul}\p{Script=Han}\p{Script=Hiragana}\p{Script=Katakana}ー]{2,}(?:호텔|酒店|宾馆|ホテル|旅館)|فندق \p{L}{3,}/u;

export const easternHouseIn = (text: string) => easternHouse.exec(text)?.[0] ?? null;

/** "Hotel Artemide", also where no word says that somebody sleeps there. */
export function houseIn(text: string): string | null {
  const name = (afterHouse.exec(text) ?? beforeHouse.exec(text))?.[0];
  // "Hotel Lisbon" is any hotel there.
  if (!name || findNamed(name.replace(new RegExp(anyHouse, 'u'), ''))) return null;
  return name.charAt(0).toUpperCase() + name.slice(1);
}

/** "Hotel: York House, Rua das Janelas Verdes 32" */
export function hotelIn(line: string): string | null {
  const found = label.exec(plainText(line));
  if (!found) return null;
  const name = afterPlain(line, found[0])
    .replace(/^[\s:]+/, '')
    .split(/,|;| \(| [-–—] /)[0]
    .trim();
  return !name || /^\d/.test(name) || findNamed(name) ? null : name;
}

export function bookingNumberIn(text: string): string | null {
  return number.exec(plainText(text))?.[1]?.toUpperCase() ?? null;
}

/** Shared trips show what is written about a day, and nobody's booking. */
export function withoutBookingNumber(text: string): string {
  const found = bookingNumberIn(text);
  const at = found ? text.toUpperCase().indexOf(found) : -1;
  return found && at >= 0 ? `${text.slice(0, at)}…${text.slice(at + found.length)}` : text;
}

/** The date after a word such as "Check-in", on its line or on the next. */
function datesAfter(word: RegExp, lines: string[], today: string) {
  return lines.flatMap((line, index) => {
    const plain = plainText(line);
    const found = word.exec(plain);
    if (!found) return [];
    const own = readDates(plain.slice(found[0].length), today).fromDate;
    const next = plainText(lines[index + 1] ?? '');
    const date =
      own ??
      (/^\P{L}*$/u.test(plain.slice(found[0].length)) ? readDates(next, today).fromDate : null);
    return date ? [{ date, first: index, last: own ? index : index + 1 }] : [];
  });
}

const checkIn = new RegExp(`^${wordsOf('checkIn')}`, 'u');
const checkOut = new RegExp(`^${wordsOf('checkOut')}`, 'u');

/** Nobody sleeps in more hotels on one trip. */
const mostBookings = 30;

/** The confirmations of hotels in a text, and its lines without their dates. */
export function readBookings(
  lines: string[],
  today: string,
): { bookings: Booking[]; rest: string[] } {
  const reference = addDays(today, -14);
  const arrivals = datesAfter(checkIn, lines, reference).slice(0, mostBookings);
  const departures = datesAfter(checkOut, lines, reference);
  const dated = new Set<number>();
  let before = 0;
  const bookings = arrivals.flatMap((arrival, at): Booking[] => {
    const end = departures.find(({ first, date }) => first > arrival.first && date > arrival.date);
    if (!end) return [];
    for (const { first, last } of [arrival, end]) dated.add(first).add(last);
    // The name stands above the dates, or else below them.
    const parts = [
      lines.slice(before, end.last + 1),
      lines.slice(end.last + 1, arrivals[at + 1]?.first),
    ];
    before = end.last + 1;
    const text = parts.flat().join('\n');
    return [
      {
        name: firstOf(
          parts,
          (part) =>
            part.map(hotelIn).find((name) => name !== null) ?? named.exec(part.join('\n'))?.[0],
        ),
        bookingNumber: firstOf(parts, (part) => bookingNumberIn(part.join('\n'))),
        fromDate: arrival.date,
        toDate: end.date,
        text,
      },
    ];
  });
  return { bookings, rest: lines.filter((_, index) => !dated.has(index)) };
}

const firstOf = <T>(parts: string[][], read: (part: string[]) => T | null | undefined): T | null =>
  parts.map(read).find((found) => found != null) ?? null;
