/*
 * Turns the lines of one written entry into days with stops, notes, a hotel and the hours of
 * arriving and leaving. Each line is split into steps, and a step becomes places of the guide, a
 * hotel, a place of the traveller's own, or a remark or note. The readers write into one shared
 * day, and much of it is set only where nothing stands yet, so the order of the lines decides
 * which hour holds. At the end the heading may add what the lines lack, and the stops are dealt
 * out over the days that the entry covers.
 */
import type { CityRecord } from '../../guide/places.types';
import { has, wordsOf } from '../../words/lexicon';
import { plainText } from '../../words/plainText';
import { findPlaces } from '../findPlaces';
import { usualFlight } from '../readHours';
import { townsNamedIn } from '../readPlaces';
import { flightNumbersIn } from './flightNumbers';
import type { OwnDay, OwnHotel, OwnNote, OwnStop, Step, WrittenDay } from './ownPlan.types';
import { portsIn } from './ports';
import {
  bookingNumberIn,
  easternHouseIn,
  hotelIn,
  houseIn,
  withoutBookingNumber,
} from './readBookings';
import { isOfBooking, isPrice } from './paperwork';
import { readSteps } from './readSteps';
import { sumsIn } from './sums';

const onTheWay = `(?:${wordsOf('arriving')}|${wordsOf('goingHome')}|${wordsOf('departing')})`;
/**
 * Global, to replace all such words in a text. The next pattern goes without the flag, since a
 * global one would remember its place from one `test` to the next.
 */
const journeys = new RegExp(onTheWay, 'gu');
const errand = new RegExp(`^(?:${wordsOf('errands')}|${onTheWay})$`, 'u');
const checkingIn = new RegExp(
  `^(?:(?:${wordsOf('checkIn')}|${wordsOf('arriving')}|${wordsOf('sleepsAt')}|${wordsOf('in')}|the) ?)+`,
  'u',
);
const mostWords = 8;
const fewLetters = 24;

/** "Taberna do Calhau" and "dinner with Ana" are somewhere, "Breakfast" and "pack the bags" are not. */
function isSomewhere(text: string): boolean {
  if (townsNamedIn(text).length > 0 || has(plainText(text), 'flying')) return false;
  if (isOfBooking(text) || isPrice(text)) return false;
  // Without Latin letters the capitals below are not asked for: a short text counts when two
  // letters in a row are left beside the words for travel, and no errand is among them.
  if (!/\p{Script=Latin}/u.test(text)) {
    const rest = plainText(text).replace(journeys, ' ');
    return text.length <= fewLetters && /\p{L}{2}/u.test(rest) && !has(rest, 'errands');
  }
  const words = text.split(/[^\p{L}\p{N}'’.]+/u).filter(Boolean);
  if (words.length > mostWords) return false;
  // One capitalised word of three letters or more is enough, unless it is itself an errand.
  return words.some((word) => /^\p{Lu}\p{L}{2}/u.test(word) && !errand.test(plainText(word)));
}

export function knownHotel(name: string, city: CityRecord | null): OwnHotel['known'] {
  const found = city && findPlaces(name, city).found.find(({ type }) => type === 'hotel');
  return found?.type === 'hotel' ? found.place : null;
}

/** "Hotel Artemide einchecken", but not "tea at the Hotel Sacher". */
function hotelOf(text: string): string | null {
  const house = houseIn(text) ?? easternHouseIn(text);
  // Words of checking in or arriving are taken off first, so that a house named right after them
  // still counts as standing at the beginning.
  const isFirst = house && plainText(text).replace(checkingIn, '').startsWith(plainText(house));
  return hotelIn(text) ?? (isFirst ? house : null);
}

/** When a step says that the traveller arrives or leaves, the day begins or ends with it. */
function readJourney({ text, from, to }: Step, day: OwnDay): void {
  const plain = plainText(text);
  if (from === null) return;
  // The first hour told stands. An arrival told as 9:00 to 12:30 lets the day begin at 12:30.
  if (has(plain, 'arriving')) day.arrivesAt ??= to ?? from;
  else if (has(plain, 'goingHome')) day.leavesAt ??= from;
  else if (has(plain, 'departing')) {
    // A departure does not say whether it leads out or home, so it fills both ends of the day
    // where they are still empty.
    day.arrivesAt ??= to ?? from + usualFlight;
    day.leavesAt ??= from;
  }
}

/** "AM 0107 Guadalajara (GDL) 09:15 - Monterrey (MTY) 10:50" */
const isFlown = (line: string) => flightNumbersIn(line).length > 0 && portsIn(line).length > 1;

/** What one line adds to a day: stops, a hotel, or else notes. */
function readLine(line: string, city: CityRecord | null, day: OwnDay): void {
  const said = withoutBookingNumber(line);
  const steps = readSteps(said);
  // The towns of a flight are no stops. One empty answer for each step keeps `reads` in line with
  // `steps`, as both are looked up by the same index.
  const reads = isFlown(line)
    ? steps.map((): ReadStep => ({ stops: [], isKnown: false }))
    : steps.map((step) => stopsOf(step, city));
  const hotel = hotelIn(line);
  // What follows the name of a hotel is its address, unless it has a time or is a sight.
  if (hotel && !steps.some((step, at) => at > 0 && (step.from !== null || reads[at].isKnown))) {
    const known = knownHotel(hotel, city);
    // This replaces a hotel found earlier, while one found within a step below gives way to it.
    day.hotel = { name: hotel, known, bookingNumber: bookingNumberIn(line) };
    return;
  }
  const stops: OwnStop[] = [];
  const remarks: string[] = [];
  const notes: OwnNote[] = [];
  let hasHotel = false;
  for (const [at, step] of steps.entries()) {
    const read = reads[at];
    if (read.hotel) day.hotel ??= read.hotel;
    hasHotel ||= !!read.hotel;
    if (read.stops.length > 0) {
      stops.push(...read.stops);
      continue;
    }
    // Steps that gave a stop never come here, so the hour of a visit does not move the beginning
    // or end of the day.
    readJourney(step, day);
    // A step with an hour is a note. One without is a remark on the stop before it, or waits in
    // `remarks` for the first stop of the line.
    if (step.from !== null) notes.push({ text: step.said, from: step.from });
    else if (read.hotel) continue;
    else if (stops.length > 0) stops.at(-1)!.remark ||= step.text;
    else remarks.push(step.text);
  }
  // Without a stop the line is kept whole, as one note with the hour of its first timed step. A
  // line that gave a hotel and no such hour leaves no note.
  if (stops.length > 0) day.notes.push(...notes);
  else if (notes.length > 0 || !hasHotel) {
    // The hour of the last stop so far, by which a note without an hour can keep its place.
    const behind = day.stops.at(-1)?.from ?? undefined;
    day.notes.push({ text: said, from: notes[0]?.from ?? null, behind });
  }
  if (stops.length > 0 && remarks.length > 0) stops[0].remark ||= remarks.join(', ');
  // A place that an earlier line brought is not added again, and the hour of the later mention
  // goes with it.
  const seen = new Set(day.stops.map(nameOf));
  day.stops.push(...stops.filter((stop) => !seen.has(nameOf(stop))));
}

const asName = (text: string) => text.charAt(0).toUpperCase() + text.slice(1);

const nameOf = ({ place }: OwnStop) => (place.type === 'own' ? place.name : place.place.name);

interface ReadStep {
  stops: OwnStop[];
  hotel?: OwnHotel;
  /** The guide has a place of it. */
  isKnown: boolean;
}

function stopsOf(step: Step, city: CityRecord | null): ReadStep {
  const { text, from, to, remark } = step;
  const { found, rest } = city ? findPlaces(text, city) : { found: [], rest: text };
  const places = found.filter((each) => each.type !== 'hotel');
  const bed = found.find(({ type }) => type === 'hotel');
  const hotel =
    bed?.type === 'hotel'
      ? { name: bed.place.name, known: bed.place, bookingNumber: null }
      : undefined;
  if (places.length === 0) {
    const name = hotel ? null : hotelOf(text);
    if (name)
      return {
        hotel: { name: asName(name), known: null, bookingNumber: null },
        stops: [],
        isKnown: false,
      };
    const isOwn = !hotel && isSomewhere(text);
    const place = { type: 'own' as const, name: asName(text) };
    return { hotel, stops: isOwn ? [{ place, from, to, remark }] : [], isKnown: false };
  }
  // "Lunch Bodega Santa Cruz" is no walk through Santa Cruz.
  const beside = text.split(' ').filter((word) => rest.includes(plainText(word)));
  // More than two words left over, or some that read like a place, are worth keeping: the whole
  // text then becomes the remark.
  const isMore = rest.split(/\s+/).length > 2 || isSomewhere(beside.join(' '));
  const said = remark || (isMore ? text : '');
  // The hours and the remark belong to the first place; others of the same step follow without
  // them.
  const stops = places.map((place, at) =>
    at === 0 ? { place, from, to, remark: said } : { place, from: null, to: null, remark: '' },
  );
  return { hotel, stops, isKnown: true };
}

/**
 * A fresh object for each call, since `readLine` pushes into its lists.
 */
export const emptyDay = (): OwnDay => ({
  title: '',
  stops: [],
  notes: [],
  hotel: null,
  arrivesAt: null,
  leavesAt: null,
});

const longestTitle = 70;

/** A written day with the places that the guide knows; one that tells of several is shared out. */
export function ownDays(
  { title: heading, lines, days: count }: WrittenDay,
  city: CityRecord | null,
): OwnDay[] {
  const whole = emptyDay();
  // "Day 3: fly home 12:55" has no title, nor has "Day 1: Colosseum 18 €".
  const isEntry =
    readSteps(heading).some(({ from }) => from !== null) || sumsIn(heading).length > 0;
  const title = isEntry ? '' : heading;
  for (const line of isEntry ? [heading, ...lines] : lines) readLine(line, city, whole);
  // With no stop from the lines, the title is read into the day itself, notes and hours included.
  // Otherwise just its sights, day trips and hotel are taken over.
  if (whole.stops.length === 0 && title) readLine(title, city, whole);
  else if (title) {
    // "Day 2: Belém Tower", and below it only where to eat.
    const named = emptyDay();
    readLine(title, city, named);
    const seen = new Set(whole.stops.map(nameOf));
    const missing = named.stops.filter(
      (stop) => ['sight', 'day_trip'].includes(stop.place.type) && !seen.has(nameOf(stop)),
    );
    whole.stops.unshift(...missing);
    whole.hotel ??= named.hotel;
  }
  const isNamed = whole.stops.length > 0 && title.length <= longestTitle && count === 1;
  // Seven stops over three days make shares of 3, 3 and 1. Hotel and hours are repeated on each
  // day, while the notes go with the first.
  const share = Math.ceil(whole.stops.length / count);
  return Array.from({ length: count }, (_, at) => ({
    ...whole,
    title: isNamed ? asName(title) : '',
    stops: whole.stops.slice(at * share, (at + 1) * share),
    notes: at === 0 ? whole.notes : [],
  }));
}
