import { CABIN_CATEGORIES } from '@/records/cruiseSailing';
import { wholeNumber } from '../core/caller';
import { notFound, Refusal } from '../core/refusal';
import { say } from '../planner/words/said';
import { daysFromTo } from '../planner/guide/calendar';
import { placeById } from '../planner/guide/places';
import { isDate } from '../core/dates';
import type { Tracked, TrackedCruise, TrackedFlight, TrackedStay } from './tracked';

type Body = Record<string, unknown>;

const LONGEST_TEXT = 200;
const MOST_NIGHTS = 90;
const MOST_PEOPLE = 30;

const text = (value: unknown) =>
  typeof value === 'string' || typeof value === 'number'
    ? String(value).trim().slice(0, LONGEST_TEXT)
    : '';

const count = (value: unknown) =>
  Math.min(Math.max(1, Math.floor(Number(value)) || 1), MOST_PEOPLE);

const degrees = (value: unknown) => (typeof value === 'number' ? value : null);

const list = (value: unknown): unknown[] =>
  Array.isArray(value) ? value.slice(0, MOST_PEOPLE) : [];

const ages = (value: unknown) =>
  list(value)
    .map(Number)
    .filter((age) => Number.isInteger(age) && age >= 0 && age < 18);

function flight(body: Body): TrackedFlight {
  const [depart_date, back] = [text(body.depart_date), text(body.return_date)];
  const one_way = body.one_way === true || !back;
  if (!isDate(depart_date) || (!one_way && (!isDate(back) || back < depart_date))) {
    throw new Refusal(422, say('flight_wrong_dates'));
  }
  const [origin, destination] = [text(body.origin), text(body.destination)];
  if (!origin || !destination) throw new Refusal(422, say('flight_place_unknown', { place: '' }));
  return {
    kind: 'flight',
    origin,
    destination,
    depart_date,
    one_way,
    return_date: one_way ? null : back,
    origin_iata: text(body.origin_iata).toUpperCase() || null,
    destination_iata: text(body.destination_iata).toUpperCase() || null,
    origin_lat: degrees(body.origin_lat),
    origin_lng: degrees(body.origin_lng),
    destination_lat: degrees(body.destination_lat),
    destination_lng: degrees(body.destination_lng),
    adults: count(body.adults),
    children_ages: ages(body.children_ages),
    cabin_class: text(body.cabin_class) || 'ECONOMY',
    flight_numbers: list(body.flight_numbers).map((each) =>
      text(each).toUpperCase().replace(/\s/g, ''),
    ),
  };
}

function hotel(body: Body): TrackedStay {
  const [checkin, checkout] = [text(body.checkin), text(body.checkout)];
  const nights = isDate(checkin) && isDate(checkout) ? daysFromTo(checkin, checkout) : 0;
  if (nights < 1 || nights > MOST_NIGHTS) {
    throw new Refusal(422, say('hotel_wrong_dates'));
  }
  const hotel_id = text(body.hotel_id);
  const found = placeById(wholeNumber(hotel_id));
  if (found?.type !== 'hotel') throw notFound('Hotel');
  return {
    kind: 'hotel',
    hotel_id,
    checkin,
    checkout,
    hotel_name: found.place.name,
    destination: text(body.destination),
    rooms: count(body.rooms),
    adults: count(body.adults ?? 2),
    children_ages: ages(body.children_ages),
    room_name: text(body.room_name),
    board: text(body.board),
  };
}

function cruise(body: Body): TrackedCruise {
  const sailing_id = text(body.sailing_id);
  if (!/^\w+:.+-\d{4}-\d{2}-\d{2}$/.test(sailing_id)) throw notFound('Cruise');
  const cabin_category = CABIN_CATEGORIES.find((cabin) => cabin === body.cabin_category) ?? '';
  return { kind: 'cruise', sailing_id, cabin_category };
}

export function readTracked(body: Body): Tracked {
  if (body.kind === 'flight') return flight(body);
  if (body.kind === 'hotel') return hotel(body);
  if (body.kind === 'cruise') return cruise(body);
  throw new Refusal(400, 'Send "kind": "flight", "hotel" or "cruise"');
}

/** A new place without its airport and position must not keep those of the old one. */
export function changedTracked(old: Tracked, changes: Body): Tracked {
  const left: Body = { ...old };
  for (const end of ['origin', 'destination'])
    if (end in changes && text(changes[end]) !== left[end])
      for (const part of ['iata', 'lat', 'lng']) delete left[`${end}_${part}`];
  if (changes.return_date) delete left.one_way;
  return readTracked({ ...left, ...changes, kind: old.kind });
}
