import type { TripStop } from '../../../src/records/trip';
import { frameOf } from '../../planner/guide/calendar';
import { windowFor, windowsOn } from '../../planner/guide/openHours';
import { cityOf } from '../../planner/guide/places';
import { entriesOf, entryAt, rowOf, type DayEntry } from '../../trips/hours/dayEntries';
import { fitDay, openedPlace, windowsOf } from '../../trips/hours/fitDay';
import { flightHours } from '../../trips/hours/flightHours';
import { landsFirst, nightIndex } from '../../trips/stops/dayEnds';
import type { StoredDay } from '../../trips/trips';
import { frameIn, knownPlace } from '../../trips/hours/stopEntries';
import { stopsOf } from '../draftDays';
import type { Telling } from '../../trips/hours/dayTitle';
import { withStopsInOrder, writeDay } from '../writeDay';
import { isHub, isJourney, visitsOf } from '../plan';
import { askedOn, askedOrder, askedWindows, keepsAsked, upOn } from './askedHours';
import { hasSlipped } from './beforeDinner';
import { firstHour } from './dayItems';
import { inTownAt, leavesTownAt } from './laterTrain';

/** When one is in town on the day of a flight there, and has to leave on that of the flight home, if nobody says it. */
const [LANDED, FLIGHT_HOME] = [660, 1020];
const EVENING = 1170;
const LATEST = 1410;
const CHILDREN_IN_BED = 1290;

/** When a day can begin and must end, by what stands on it and its flights. */
export function limitsOf(
  day: StoredDay,
  { now, hasChildren }: Pick<Telling, 'now' | 'hasChildren'> = {},
) {
  const entries = entriesOf(day).filter(({ from }) => from !== null);
  const begins = day.record.needs_arrival_flight || isJourney(day) || landsFirst(day.record);
  const last = Math.max(0, ...entries.map(({ to }) => to ?? 0));
  const asked = askedOn(day).begins;
  const first = Math.min(...entries.map(({ from }) => from!));
  // What stood first may have gone: one gets there as early all the same.
  const inTown = leavesTownAt(day) === null ? (asked ?? LANDED) : inTownAt(day);
  const start =
    begins && entries.length ? Math.max(asked ?? 0, Math.min(first, inTown)) : upOn(day);
  const isToday = !!now && day.record.date === now.date;
  const end = day.record.needs_departure_flight
    ? FLIGHT_HOME
    : hasChildren
      ? CHILDREN_IN_BED
      : LATEST;
  const { lands, leaves } = flightHours(day.record);
  return {
    start: Math.max(start, lands, isToday ? now.minutes : 0),
    end: Math.min(Math.max(end, last), leaves),
  };
}

/** Who names a day has time on it: nobody has told us yet of a flight home in the afternoon, or they have dinner there. */
export function limitsIfAsked(day: StoredDay, telling: Telling) {
  const { start, end } = limitsOf(day, telling);
  const isDined = entriesOf(day).some(({ meal }) => meal === 'dinner');
  const until = isDined && !telling.hasChildren ? LATEST : EVENING;
  return { start, end: Math.max(end, Math.min(until, flightHours(day.record).leaves)) };
}

/** A Wednesday in the middle of its month stands for a day without a date. */
function dated(day: StoredDay, { month }: Telling) {
  const { date } = day.record;
  if (date) return { ...day.record, date };
  const middle = new Date(Date.UTC(2026, month - 1, 15));
  middle.setUTCDate(15 + ((3 - middle.getUTCDay() + 7) % 7));
  return { ...day.record, date: middle.toISOString().slice(0, 10) };
}

export type Limits = ReturnType<typeof limitsOf>;

/** The same for a day that begins at an hour or later. */
export const notBefore = (hour: number, { start, end }: Limits): Limits => ({
  start: Math.max(start, hour),
  end,
});

const WAY = 20;

/** A meal that has moved forward goes back to its hour where nothing follows too soon. */
function mealsInTime(entries: DayEntry[], before: DayEntry[], date: string): DayEntry[] {
  return entries.map((entry, at) => {
    const meal = entry.meal;
    const usual = before.find((one) => one.stop === entry.stop && one.meal === meal);
    if (!meal || usual?.from == null || usual.to === null || entry.from === null) return entry;
    const next = entries.slice(at + 1).find(({ from }) => from !== null);
    if (usual.from <= entry.from || (next && next.from! < usual.to + WAY)) return entry;
    const place = openedPlace(entry);
    return !place || windowFor(windowsOn(place, frameOf(date)), usual.from, usual.to)
      ? entryAt(entry, usual.from, usual.to)
      : entry;
  });
}

export const fit = (
  day: StoredDay,
  entries: DayEntry[],
  telling: Telling,
  added?: DayEntry,
  limits: Limits = limitsOf(day, telling),
) => {
  const record = dated(day, telling);
  const hoursFor = askedWindows(day);
  const fitted = fitDay(record, entries, added, limits, (entry, frame) =>
    hoursFor(entry, windowsOf(entry, frame)),
  );
  if (!fitted || hasSlipped(entriesOf(day), fitted.entries)) return null;
  if (added && !askedOrder(day)(fitted.entries)) return null;
  const before = added ? [...entries, added] : entries;
  const inTime = mealsInTime(fitted.entries, before, record.date);
  return keepsAsked(day, inTime) ? { ...fitted, entries: inTime } : fitted;
};

/** The day with these entries; stations come before them, and the bed after them. */
export function withEntries(day: StoredDay, entries: DayEntry[], telling: Telling): StoredDay {
  const told = visitsOf(day).map(rowOf);
  const others = stopsOf(day).filter((stop) => !told.includes(rowOf(stop)));
  const bed = stopsOf(day)[nightIndex(day.record)];
  const before = others.filter((stop) => stop !== bed && isHub(stop));
  const after = others.filter((stop) => !before.includes(stop));
  const stops = entries.flatMap(({ stop }) => stop ?? []);
  return writeDay(day, [...before, ...stops, ...after], entries, telling);
}

/** The day with its stops in another order, from the hour at which it began. */
export function reordered(day: StoredDay, stops: TripStop[], telling: Telling): StoredDay {
  const begins = firstHour(entriesOf(day));
  return withStopsInOrder(day, stops, telling, Number.isFinite(begins) ? begins : 0);
}

/** The meals of a day, but for one that begins it: no new order may leave the morning empty. */
const mealsOf = (day: StoredDay): string =>
  entriesOf(day)
    .flatMap(({ meal }, at) => (at > 0 ? (meal ?? []) : []))
    .join();

/** Lunch in the middle of the afternoon is none. */
const LATEST_LUNCH = 930;

/** Whether a day in another order has the same meals, and at their time. */
export function hasMealsOf(day: StoredDay, before: StoredDay): boolean {
  const lunchOn = (one: StoredDay) =>
    entriesOf(one).find(({ meal }) => meal === 'lunch')?.from ?? 0;
  const isInTime = lunchOn(day) <= Math.max(LATEST_LUNCH, lunchOn(before));
  return isInTime && mealsOf(day) === mealsOf(before);
}

/** A stop of the day that isn't open at its hour. */
export function closedOn(day: StoredDay, { month }: Telling): TripStop | null {
  const frame = frameIn(day.record.date, month);
  const isOpen = (entry: DayEntry) => !!windowFor(windowsOf(entry, frame), entry.from!, entry.to!);
  return entriesOf(day).find((entry) => entry.stop && !isOpen(entry))?.stop ?? null;
}

/** How much would be missed without a stop: what travellers have added themselves most of all. */
export function worthOf(stop: TripStop): number {
  const found = knownPlace(stop);
  if (!found || stop.booking) return 1000;
  if (found.type === 'day_trip') return 500;
  const rank = cityOf(Number(stop.id))?.sights.findIndex(({ id }) => id === found.place.id) ?? -1;
  return rank >= 0 ? 100 - rank : found.type === 'area' ? 20 : 0;
}
