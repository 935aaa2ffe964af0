import { has, wordsOf } from '../lexicon';
import { plainText } from '../plainText';
import type { CityRecord } from '../places.types';
import { townsNamedIn } from '../readPlaces';
import { findPlaces } from '../findPlaces';
import type { OwnDay, OwnHotel, OwnStop, Step, WrittenDay } from './ownPlan.types';
import { bookingNumberIn, hotelIn, withoutBookingNumber } from './readBookings';
import { readSteps } from './readSteps';

const errand = new RegExp(`^${wordsOf('errands')}$`, 'u');
const mostWords = 8;
const fewLetters = 24;

/** "Taberna do Calhau" and "dinner with Ana" are somewhere, "Breakfast" and "pack the bags" are not. */
function isSomewhere(text: string): boolean {
  if (townsNamedIn(text).length > 0 || has(plainText(text), 'flying')) return false;
  if (!/\p{Script=Latin}/u.test(text)) {
    return text.length <= fewLetters && /\p{L}{2}/u.test(text) && !has(plainText(text), 'errands');
  }
  const words = text.split(/[^\p{L}\p{N}'’.]+/u).filter(Boolean);
  if (words.length > mostWords) return false;
  return words.some((word) => /^\p{Lu}\p{L}{2}/u.test(word) && !errand.test(plainText(word)));
}

export function knownHotel(name: string, city: CityRecord | null): OwnHotel['known'] {
  const found = city && findPlaces(name, city).found.find(({ type }) => type === 'hotel');
  return found?.type === 'hotel' ? found.place : null;
}

/** What one line adds to a day: stops, or else a note. */
function readLine(line: string, city: CityRecord | null, day: OwnDay): void {
  const hotel = hotelIn(line);
  if (hotel) {
    day.hotel = {
      name: hotel,
      known: knownHotel(hotel, city),
      bookingNumber: bookingNumberIn(line),
    };
    return;
  }
  const stops: OwnStop[] = [];
  const remarks: string[] = [];
  const said = withoutBookingNumber(line);
  for (const step of readSteps(said)) {
    const read = stopsOf(step, city);
    if (read.hotel) day.hotel ??= read.hotel;
    if (read.stops.length > 0) stops.push(...read.stops);
    else if (stops.length > 0) stops.at(-1)!.remark ||= step.text;
    else remarks.push(step.text);
  }
  if (stops.length === 0) day.notes.push(said);
  else if (remarks.length > 0) stops[0]!.remark ||= remarks.join(', ');
  const seen = new Set(day.stops.map(nameOf));
  day.stops.push(...stops.filter((stop) => !seen.has(nameOf(stop))));
}

const asName = (text: string) => text.charAt(0).toUpperCase() + text.slice(1);

const nameOf = ({ place }: OwnStop) => (place.type === 'own' ? place.name : place.place.name);

function stopsOf(step: Step, city: CityRecord | null): { stops: OwnStop[]; hotel?: OwnHotel } {
  const { text, from, to, remark } = step;
  const { found, rest } = city ? findPlaces(text, city) : { found: [], rest: text };
  const places = found.filter((each) => each.type !== 'hotel');
  const bed = found.find(({ type }) => type === 'hotel');
  const hotel =
    bed?.type === 'hotel'
      ? { name: bed.place.name, known: bed.place, bookingNumber: null }
      : undefined;
  if (places.length === 0) {
    const isOwn = !hotel && isSomewhere(text);
    const place = { type: 'own' as const, name: asName(text) };
    return { hotel, stops: isOwn ? [{ place, from, to, remark }] : [] };
  }
  const said = remark || (rest.split(/\s+/).length > 2 ? text : '');
  const stops = places.map((place, at) =>
    at === 0 ? { place, from, to, remark: said } : { place, from: null, to: null, remark: '' },
  );
  return { hotel, stops };
}

export const emptyDay = (): OwnDay => ({ title: '', stops: [], notes: [], hotel: null });

const longestTitle = 70;

/** A written day with the places that the guide knows; one that tells of several is shared out. */
export function ownDays(
  { title, lines, days: count }: WrittenDay,
  city: CityRecord | null,
): OwnDay[] {
  const whole = emptyDay();
  for (const line of lines) readLine(line, city, whole);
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
  const share = Math.ceil(whole.stops.length / count);
  return Array.from({ length: count }, (_, at) => ({
    title: isNamed ? asName(title) : '',
    stops: whole.stops.slice(at * share, (at + 1) * share),
    notes: at === 0 ? whole.notes : [],
    hotel: whole.hotel,
  }));
}
