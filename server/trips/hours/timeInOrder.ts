import type { DayItinerary, TripStop } from '../../../src/records/trip';
import type { Meal } from '../../planner/days/dayTask.types';
import { mealIn } from '../../planner/days/mealTexts';
import { minutesBetween } from '../../planner/guide/distance';
import { spread } from '../../planner/days/spreadDay';
import type { DayFrame, Window } from '../../planner/guide/openHours';
import { cityOf } from '../../planner/guide/places';
import { english } from '../../planner/words/tripWords';
import { landsFirst, ownBed } from '../stops/dayEnds';
import { dayText, entryAt, readEntries, untimed, withVisits, type DayEntry } from './dayEntries';
import { flightHours } from './flightHours';
import { isOutOfReach, mealSlot, stopSlot, type DaySlot } from './daySlots';
import { atMeal, entryFor, frameIn, type Voice } from './stopEntries';

const MIDNIGHT = 1440;
/** When a day begins that nothing holds up, */
const [EARLIEST, MORNING, LATE_MORNING] = [480, 540, 600];
/** and one whose flight lands in the morning. */
const AFTER_FLIGHT = 660;
/** From a station to where the day goes on. */
const ONWARDS = 20;
const MEALS: Meal[] = ['lunch', 'dinner'];
const USUAL = { lunch: 765, dinner: 1170 };
/** What still passes for a meal, though it is early or late for it. */
const ABOUT = { lunch: [690, 900], dinner: [1050, 1380] };
const COST = { closed: 1000, sameMeal: 300, noMealTime: 150, mealMoved: 30 };

interface Visit {
  slot: DaySlot;
  from: number;
  /** Shorter than usual when the place closes. */
  minutes: number;
  meal: Meal | null;
  /** The place has closed by then, or closes too soon to see much of it. */
  isShut?: boolean;
  cost: number;
}

const beginning = (windows: Window[], minutes: number, arrival: number) =>
  windows
    .map(([open, close]) => ({ from: Math.max(open, arrival), close }))
    .find(({ from, close }) => from + minutes <= close)?.from;

/** When somebody who arrives then can be there; a meal is had at one of its times, if it can be. */
function visitsAt(slot: DaySlot, arrival: number, before: Visit[]): Visit[] {
  const { minutes, open, tables, hour } = slot;
  const latest = before.at(-1)?.from ?? 0;
  // Moved behind something later, the written hour no longer holds.
  if (hour !== null && hour >= latest) {
    const meal = tables && (hour < 960 ? 'lunch' : 'dinner');
    return [{ slot, from: hour, minutes, meal, cost: 0 }];
  }
  const seated = MEALS.flatMap((meal): Visit | [] => {
    const from = tables ? beginning(tables[meal], minutes, arrival) : undefined;
    if (from === undefined) return [];
    const isSecond = before.some((one) => one.meal === meal);
    const off = Math.max(0, Math.abs(from - USUAL[meal]) - 30) / 6;
    return { slot, from, minutes, meal, cost: off + (isSecond ? COST.sameMeal : 0) };
  });
  const from = beginning(open, minutes, arrival) ?? beginning(open, 1, arrival) ?? arrival;
  const closes = open.find(([opens, closes]) => opens <= from && from < closes)?.[1];
  const left = closes === undefined ? 0 : Math.min(minutes, closes - from);
  const visit = {
    slot,
    from,
    minutes: left || minutes,
    isShut: !!open.length && left < minutes / 2,
    cost: open.length ? COST.closed * (1 - left / minutes) : 0,
  };
  if (!tables) return [{ ...visit, meal: null }];
  const near = MEALS.find((meal) => ABOUT[meal][0]! <= from && from < ABOUT[meal][1]!);
  const meal = near && !before.some((one) => one.meal === near) ? near : null;
  return [...seated, { ...visit, meal, cost: visit.cost + COST.noMealTime }];
}

function arrivalAt(slot: DaySlot, before: Visit[], begins: number): number {
  const last = before.at(-1);
  if (!last) return slot.way === null ? begins : Math.max(begins, EARLIEST + slot.way);
  const free = last.from + last.minutes;
  if (last.slot.isStation) return free + ONWARDS;
  const place = before.findLast((one) => one.slot.at)?.slot;
  const way = slot.at && place?.at ? minutesBetween(place.at, slot.at) : 0;
  return Math.ceil((free + (slot.at && place?.way ? place.way : (slot.way ?? way))) / 5) * 5;
}

/** The stops one after another, with the free meals where they fit best between them. */
function timed(
  slots: DaySlot[],
  meals: DaySlot[],
  cameAfter: Map<DaySlot, TripStop | null>,
  begins: number,
) {
  let best: { visits: Visit[]; cost: number } = { visits: [], cost: Infinity };
  // From the same point on a day goes on in the same way, whatever it began with.
  const cheapest = new Map<string, number>();
  const step = (visits: Visit[], stops: DaySlot[], free: DaySlot[], cost: number) => {
    if (cost >= best.cost) return;
    const { slot, from, minutes } = visits.at(-1) ?? {};
    const eaten = MEALS.map((meal) => visits.some((one) => one.meal === meal));
    const point = [stops.length, free.length, !!slot?.stop, from, minutes, eaten].join();
    if (cost >= (cheapest.get(point) ?? Infinity)) return;
    cheapest.set(point, cost);
    if (!stops.length && !free.length) best = { visits, cost };
    const goOn = (slot: DaySlot, left: [DaySlot[], DaySlot[]], extra = 0) => {
      const arrival = arrivalAt(slot, visits, begins);
      for (const visit of visitsAt(slot, arrival, visits)) {
        const waiting = Math.max(0, visit.from - arrival) / (visit.from < 1050 ? 4 : 12);
        step([...visits, visit], ...left, cost + visit.cost + waiting + extra);
      }
    };
    const [stop, ...later] = stops;
    const [meal, ...others] = free;
    if (stop) goOn(stop, [later, free]);
    const before = visits.findLast(({ slot }) => slot.stop)?.slot.stop ?? null;
    if (meal) goOn(meal, [stops, others], cameAfter.get(meal) === before ? 0 : COST.mealMoved);
  };
  step([], slots, meals, 0);
  return spaced(best.visits);
}

/** With the free time shared out as the planner does it, but for what comes before a longer way. */
function spaced(visits: Visit[]): Visit[] {
  const last = visits.findLastIndex(({ slot }) => slot.isStation || slot.way !== null);
  const next = visits.findIndex(({ slot }, at) => at > last && (last < 0 || slot.at));
  if (next < 0) return visits;
  const items = visits.slice(next).map((visit) => {
    const { slot, from, minutes, meal } = visit;
    const to = from + minutes;
    const open = meal && slot.tables ? slot.tables[meal] : slot.open;
    return { ...visit, to, windows: slot.hour === null ? open : [] };
  });
  return [...visits.slice(0, next), ...spread(items)];
}

/** Only families sit down so early. */
const isEarlyDinner = ({ html, from }: DayEntry) =>
  from !== null && from >= 1050 && from < 1110 && !!mealIn(html);

/** When a day can begin. What something else has pushed out of the morning comes back to it. */
function beginOf(record: DayItinerary, before: DayEntry[], next: TripStop | null): number {
  const hours = before.filter(({ from, stop }) => from !== null && !stop?.visit?.is_written);
  const first = hours.toSorted((a, b) => a.from! - b.from!).at(0);
  const isFirstDay = record.needs_arrival_flight || record.day_index === 1 || landsFirst(record);
  if (!first) return isFirstDay ? AFTER_FLIGHT : MORNING;
  const from = first.from!;
  // Who waits for lunch may have been there for a while.
  const waits = !!mealIn(first.html) && from <= USUAL.lunch;
  if (isFirstDay) return waits ? Math.min(from, AFTER_FLIGHT) : from;
  const latest = first.stop === next ? LATE_MORNING : MORNING;
  return Math.min(latest, Math.max(EARLIEST, from));
}

/**
 * The entries in the order of the stops, at times at which one can be there. All but what the
 * traveller has written or booked is timed anew, so that a day gets over whatever was once on it.
 * `before` is what the day's text has told so far, also of stops that have left it.
 */
export function timeInOrder(
  record: DayItinerary,
  stops: TripStop[],
  before: DayEntry[],
  day: DayFrame,
  voice: Voice,
  earliest = 0,
): DayEntry[] {
  const entryOf = (stop: TripStop) => before.find((entry) => entry.stop === stop) ?? null;
  const country = stops.map(({ id }) => cityOf(Number(id))).find(Boolean)?.country_code ?? '';
  const guests = { day, country, kids: before.some(isEarlyDinner) ? 1 : 0 };
  const bed = ownBed({ ...record, destinations: stops });
  const all = stops.flatMap((stop) =>
    stop === bed ? [] : (stopSlot(stop, entryOf(stop), guests) ?? []),
  );
  const places = [...stops, record.location_to_start ?? []].flat();
  const far = all.filter((slot) => isOutOfReach(slot, places));
  const slots = all.filter((slot) => !far.includes(slot));
  const cameAfter = new Map<DaySlot, TripStop | null>();
  for (const [i, entry] of before.entries()) {
    if (entry.stop || entry.from === null) continue;
    const last = before.slice(0, i).findLast(({ stop }) => stop && stops.includes(stop));
    cameAfter.set(mealSlot(entry, guests), last?.stop ?? null);
  }
  const visits = timed(
    slots,
    [...cameAfter.keys()],
    cameAfter,
    Math.max(earliest, flightHours(record).lands, beginOf(record, before, slots[0]?.stop ?? null)),
  );
  const told = visits.flatMap(({ slot, from, minutes, meal, isShut }): DayEntry | [] => {
    const { stop, entry, isStation, hour } = slot;
    if (isStation) return [];
    const known = entry ?? entryFor(stop!, day, from, voice)!;
    // On a day with a date the traveller is told that it is closed by then.
    const isTold = from < MIDNIGHT && !(isShut && !record.date);
    if (!isTold && hour === null) return untimed(known);
    return entryAt(atMeal(known, meal), from, from + minutes);
  });
  const unreached = far.map(({ stop, entry }) => untimed(entry ?? entryFor(stop!, day, 0, voice)!));
  return [...before.filter(({ stop, from }) => !stop && from === null), ...told, ...unreached];
}

const isSameRow = (one: TripStop, other: TripStop) =>
  one.trip_day_destination_id === other.trip_day_destination_id && one.stop_key === other.stop_key;

/**
 * The day's text after its stops have changed, and these with its hours. `before` are the stops of
 * which `text` tells.
 */
export function retold(
  record: DayItinerary,
  text: string,
  before: TripStop[],
  voice: Voice & { month: number } = { words: english, month: 6 },
) {
  const stops = record.destinations ?? [];
  // They may have been read from the store a second time.
  const known = before.map((stop) => stops.find((one) => isSameRow(one, stop)) ?? stop);
  const entries = timeInOrder(
    record,
    stops,
    readEntries(text, known),
    frameIn(record.date, voice.month),
    voice,
  );
  return {
    details: dayText(entries, record, voice.words),
    destinations: withVisits(stops, entries),
  };
}
