import type { DayItinerary, TripStop } from '../../../src/records/trip';
import { within } from '../../planner/days/chooseMeals';
import type { Meal } from '../../planner/days/dayTask.types';
import { schedule } from '../../planner/days/schedule';
import type { DayItem } from '../../planner/days/schedule.types';
import { spread } from '../../planner/days/spreadDay';
import type { DayFrame } from '../../planner/guide/openHours';
import { cityOf } from '../../planner/guide/places';
import { landsFirst, ownBed } from '../stops/dayEnds';
import type { StoredDay } from '../trips';
import { entryAt, isSameRow, untimed, withContent, withVisits, type DayEntry } from './dayEntries';
import { flightHours } from './flightHours';
import { fixedHour, isOutOfReach, mealSlot, stopSlot, type DaySlot } from './daySlots';
import { atMeal, entryFor, frameIn } from './stopEntries';
import { ABOUT, withTables } from './withTables';

const MIDNIGHT = 1440;
/** When a day begins that nothing holds up, */
const [EARLIEST, MORNING, LATE_MORNING] = [480, 540, 600];
/** and one whose flight lands in the morning. */
const AFTER_FLIGHT = 660;
/** From a station to where the day goes on. */
const ONWARDS = 20;
const MEALS: Meal[] = ['lunch', 'dinner'];
/** What it costs to lose most of a visit. */
const NO_TIME = 600;
const USUAL = { lunch: 765, dinner: 1170 };

/** When one can sit down there. What has been lunch so far still is when it gets late. */
const sittingsOf = ({ entry, tables, open, minutes }: DaySlot) =>
  tables &&
  MEALS.map((meal) => {
    const [usual] = tables[meal];
    const isSame = usual && entry?.meal === meal;
    const windows = isSame ? within(open, [usual[0], ABOUT[meal][1] + minutes]) : tables[meal];
    return { meal, windows, usual: USUAL[meal] };
  });

/** The stops come one after another, and so do the free meals between them. */
function itemOf(slot: DaySlot): DayItem<DaySlot> {
  const { stop, entry, at, minutes, open, hour, way, isStation } = slot;
  return {
    what: slot,
    at: isStation ? null : at,
    minutes: minutes + (isStation ? ONWARDS : 0),
    windows: way === null ? open : open.map(([from, to]) => [Math.max(from, EARLIEST + way), to]),
    begins: hour === null ? undefined : [hour, hour],
    sittings: sittingsOf(slot) ?? undefined,
    meal: entry?.meal,
    way,
    line: stop ? 0 : 1,
    isCertain: true,
  };
}

interface Visit {
  slot: DaySlot;
  from: number;
  to: number;
  meal: Meal | null;
}

const hasHour = ({ hour, isStation }: DaySlot) => hour !== null && !isStation;

/**
 * The stops one after another, with the free meals where they fit best between them. What has its hour keeps
 * it: where the order leaves no time for that, the others are arranged around it.
 */
function timed(slots: DaySlot[], meals: Map<DaySlot, DaySlot | null>, start: number): Visit[] {
  const free = [...meals].map(([meal, after]) => ({ ...itemOf(meal), after }));
  const fit = (items: DayItem<DaySlot>[]) =>
    schedule([...items, ...free], { start, end: Infinity })!;
  const inOrder = fit(slots.map(itemOf));
  const byHour = slots.filter(hasHour).sort((one, other) => one.hour! - other.hour!);
  const others = slots.filter((slot) => !hasHour(slot));
  const around = byHour.length
    ? fit([...others.map(itemOf), ...byHour.map((slot) => ({ ...itemOf(slot), line: 2 }))])
    : inOrder;
  const { items } = inOrder.cost - around.cost < NO_TIME ? inOrder : around;
  const visits: Visit[] = [];
  for (const { what: slot, from, to, meal } of items) {
    const near = MEALS.find((one) => ABOUT[one][0] <= from && from < ABOUT[one][1]);
    const isFree = slot.tables && near && [...visits, ...items].every((one) => one.meal !== near);
    const until = slot.isStation ? to - ONWARDS : to;
    visits.push({ slot, from, to: until, meal: meal ?? (isFree ? near : null) });
  }
  return spaced(visits);
}

/** Whether the place has closed by then, or closes too soon to see much of it. */
const isShut = ({ slot: { open, minutes, hour }, from }: Visit) =>
  from !== hour &&
  open.length > 0 &&
  !open.some(([opens, closes]) => opens <= from && from + minutes / 2 <= closes);

/** With the free time shared out as the planner does it, but for what comes before a longer way. */
function spaced(visits: Visit[]): Visit[] {
  const last = visits.findLastIndex(({ slot }) => slot.isStation || slot.way !== null);
  const next = visits.findIndex(({ slot }, at) => at > last && (last < 0 || slot.at));
  if (next < 0) return visits;
  const items = visits.slice(next).map((visit) => {
    const { slot, meal } = visit;
    const open = meal && slot.tables ? slot.tables[meal] : slot.open;
    return { ...visit, windows: slot.hour === null ? open : [] };
  });
  return [...visits.slice(0, next), ...spread(items)];
}

/** Only families sit down so early. */
const isEarlyDinner = ({ meal, from }: DayEntry) =>
  from !== null && from >= 1050 && from < 1110 && !!meal;

/** When a day can begin. What something else has pushed out of the morning comes back to it. */
function beginOf(record: DayItinerary, before: DayEntry[], next: TripStop | null): number {
  const hours = before.filter(({ from }) => from !== null).sort((a, b) => a.from! - b.from!);
  const first = hours.find(({ stop }) => !stop || fixedHour(stop) === null);
  const isFirstDay = record.needs_arrival_flight || record.day_index === 1 || landsFirst(record);
  if (!first) return isFirstDay ? AFTER_FLIGHT : MORNING;
  const from = first.from!;
  // Who waits for lunch may have been there for a while.
  const waits = !!first.meal && from <= USUAL.lunch;
  if (isFirstDay) return waits ? Math.min(from, AFTER_FLIGHT) : from;
  const latest = first === hours[0] && first.stop === next ? LATE_MORNING : MORNING;
  return Math.min(latest, Math.max(EARLIEST, from));
}

/**
 * The entries in the order of the stops, at times at which one can be there. All but what the
 * traveller has written or booked is timed anew, so that a day gets over whatever was once on it.
 * `former` is what the day has told so far, also of stops that have left it.
 */
export function timeInOrder(
  record: DayItinerary,
  stops: TripStop[],
  former: DayEntry[],
  day: DayFrame,
): DayEntry[] {
  const before = withTables(former, stops, day);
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
  const meals = new Map<DaySlot, DaySlot | null>();
  for (const [i, entry] of before.entries()) {
    if (entry.stop || entry.from === null) continue;
    const last = before.slice(0, i).findLast(({ stop }) => stop && stops.includes(stop));
    const after = slots.find(({ stop }) => stop === last?.stop) ?? null;
    meals.set(mealSlot(entry, guests), after);
  }
  const visits = timed(
    slots,
    meals,
    Math.max(flightHours(record).lands, beginOf(record, before, slots[0]?.stop ?? null)),
  );
  const told = visits.flatMap((visit): DayEntry | [] => {
    const { slot, from, to, meal } = visit;
    const { stop, entry, isStation, hour } = slot;
    if (isStation) return [];
    const known = entry ?? entryFor(stop!, from)!;
    // On a day with a date the traveller is told that it is closed by then.
    const isTold = from < MIDNIGHT && !(isShut(visit) && !record.date);
    if (!isTold && hour === null) return untimed(known);
    const wanted = to - from < slot.minutes ? slot.minutes : undefined;
    return { ...entryAt(atMeal(known, meal), from, to), wanted };
  });
  const unreached = far.map(({ stop, entry }) => untimed(entry ?? entryFor(stop!, 0)!));
  return [...before.filter(({ stop, from }) => !stop && from === null), ...told, ...unreached];
}

/**
 * The day after its stops have changed, with all of them at hours at which one can be there. `before`
 * is what was told of the former ones.
 */
export function retimed(day: StoredDay, before: DayEntry[], month: number): StoredDay {
  const { record } = day;
  const stops = record.destinations ?? [];
  // They may have been read from the store a second time.
  const known = before.map((entry): DayEntry => {
    if (entry.is !== 'stop') return entry;
    return { ...entry, stop: stops.find((one) => isSameRow(one, entry.stop)) ?? entry.stop };
  });
  const entries = timeInOrder(record, stops, known, frameIn(record.date, month));
  const timed = { ...day, record: { ...record, destinations: withVisits(stops, entries) } };
  return withContent(timed, entries);
}
