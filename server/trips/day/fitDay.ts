import type { DayItinerary } from '../../../src/records/trip';
import { schedule } from '../../planner/days/schedule';
import type { DayItem } from '../../planner/days/schedule.types';
import { visitable } from '../../planner/days/sightItem';
import { frameOf } from '../../planner/guide/calendar';
import { minutesBetween, type Position } from '../../planner/guide/distance';
import { windowsOn, type DayFrame, type Window } from '../../planner/guide/openHours';
import { cityOf, placeById } from '../../planner/guide/places';
import { landsFirst } from '../stops/dayEnds';
import { entryAt, type DayEntry } from './dayEntries';
import { flightHours } from './flightHours';
import { knownPlace, spotOf } from './stopEntries';

const ALWAYS: Window = [0, 2880];
const VISIT = 60;
/** How far other visits may shift, so that the day stays as it was. */
const NEAR = 45;
const DAY_START = 540;
const DAY_END = 1410;

const isTimed = ({ stop, from }: DayEntry) => !!stop || from !== null;

/** The place of the guide behind a stop, when it has opening hours. */
export function openedPlace({ stop }: DayEntry) {
  const found = stop && knownPlace(stop);
  return found && 'hours' in found.place ? { type: found.type, ...found.place } : null;
}

/** When one can be there; what the traveller has set an hour for may be seen in the dark. */
export function windowsOf(entry: DayEntry, day: DayFrame): Window[] {
  const place = openedPlace(entry);
  const found = placeById(Number(entry.stop?.id));
  const city = cityOf(Number(entry.stop?.id));
  if (!place) return [ALWAYS];
  return found?.type === 'sight' && city && !entry.stop?.visit?.is_written
    ? visitable(found.place, city, day)
    : windowsOn(place, day);
}

/** What may move: nothing far, all but what the traveller has written, or everything. */
type Freedom = 'near' | 'unwritten' | 'all';

function itemOf(entry: DayEntry, date: string, freedom: Freedom): DayItem<DayEntry> {
  const { stop, from, to } = entry;
  const place = openedPlace(entry);
  const minutes = from !== null && to !== null ? to - from : VISIT;
  const open = windowsOf(entry, frameOf(date));
  const isFixed =
    freedom !== 'all' &&
    !!stop?.visit?.is_written &&
    open.some(([opens, closes]) => opens <= from! && from! + minutes <= closes);
  // Trips out of town and meals have their hour.
  const stays = isFixed || place?.type === 'day_trip' || place?.type === 'restaurant' || !stop;
  const slack = isFixed || place?.type === 'day_trip' ? 0 : NEAR;
  const near =
    (freedom !== 'near' && !stays) || from === null
      ? ALWAYS
      : [from - slack, from + minutes + slack];
  return {
    what: entry,
    at: spotOf(stop),
    minutes,
    windows: open.map(([a, b]): Window => [Math.max(a, near[0]), Math.min(b, near[1])]),
    best: 'any',
    usual: stays && from !== null ? from : undefined,
  };
}

const minutesOnTheWay = (entries: DayEntry[], hotel: Position): number => {
  const spots = [hotel, ...entries.flatMap(({ stop }) => spotOf(stop) ?? []), hotel];
  return spots.slice(1).reduce((sum, spot, i) => sum + minutesBetween(spots[i], spot), 0);
};

interface FittedDay {
  entries: DayEntry[];
  /** What `added` costs on the way. */
  addedMinutes: number;
}

/**
 * The day's entries at times at which everything is open; null when there are none. With `added`
 * that comes in, and the others stay about where they are if they can.
 */
export function fitDay(
  record: DayItinerary,
  entries: DayEntry[],
  added?: DayEntry,
): FittedDay | null {
  const { date, location_to_start, destinations } = record;
  const hotel = spotOf(location_to_start) ?? spotOf(destinations?.[0]);
  if (!date || !hotel) return null;
  const timed = entries.filter(isTimed);
  const times = timed.flatMap(({ from, to }) => [from ?? DAY_START, to ?? DAY_START]);
  const { lands, leaves } = flightHours(record);
  const wanted = {
    start: Math.min(landsFirst(record) && times.length ? Infinity : DAY_START, ...times),
    end: Math.max(DAY_END, ...times),
  };
  const bounds = {
    hotel,
    start: Math.max(wanted.start, lands),
    end: Math.min(wanted.end, leaves),
  };
  const order = (freedom: Freedom, ofAdded = freedom) =>
    schedule(
      [
        ...timed.map((entry) => itemOf(entry, date, freedom)),
        ...(added ? [itemOf(added, date, ofAdded)] : []),
      ],
      bounds,
    );
  // What comes in gives up its hour, and others keep theirs.
  const found = added
    ? order('near', 'unwritten') || order('near', 'all') || order('unwritten', 'all')
    : order('unwritten') || order('all');
  if (!found) return null;
  const fitted = found.items.map(({ what, from, to }) => entryAt(what, from, to));
  return {
    entries: [...entries.filter((entry) => !isTimed(entry)), ...fitted],
    addedMinutes: Math.round(minutesOnTheWay(fitted, hotel) - minutesOnTheWay(timed, hotel)),
  };
}
