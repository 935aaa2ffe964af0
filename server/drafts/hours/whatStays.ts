import { entryAt, keepsLength, type DayEntry } from '../../trips/hours/dayEntries';
import { knownPlace } from '../../trips/hours/stopEntries';
import { sightOf } from '../sightOf';
import { mealOf } from './mealOf';

export const isDayTrip = ({ stop }: DayEntry) => !!stop && knownPlace(stop)?.type === 'day_trip';

export const isCruise = (entry: DayEntry) => sightOf(entry)?.kind === 'cruise';

/** Whether a ticket or the traveller says when one is there. */
export const isSet = ({ stop }: DayEntry) => !!stop?.booking || !!stop?.visit?.is_written;

/** Whether they have booked a table that no guide knows, or are invited: nobody looks for another one. */
export const isAtOwnTable = (entry: DayEntry): boolean =>
  entry.is === 'meal' && entry.house !== undefined;

/** Whether something stays at its hour, whatever changes around it. */
export const isAtSetHour = (entry: DayEntry): boolean =>
  isSet(entry) || isDayTrip(entry) || (entry.is === 'meal' && !!entry.isSet);

/** Nobody loses a booking, a meal or the day out of town for an hour that is free. */
export const canGo = (entry: DayEntry) =>
  !!entry.stop && !entry.stop.booking && !mealOf(entry) && !isDayTrip(entry);

const EVENING = 1080;
/** An opera in the evening, and not a look at the house by day */
const isShow = (entry: DayEntry) =>
  (entry.from ?? 0) >= EVENING && sightOf(entry)?.kind === 'theatre';

/** Whether a visit may end a little sooner: nobody has said when it begins or how long it takes, or leaves a boat or a show. */
export const mayBeShorter = (entry: DayEntry) =>
  canGo(entry) && !isSet(entry) && !keepsLength(entry) && !isCruise(entry) && !isShow(entry);

/** The same at an hour that the traveller has set, so that it stays there. */
export function setTo(entry: DayEntry, from: number): DayEntry {
  const to = from + (entry.to ?? from) - (entry.from ?? from);
  if (entry.is === 'meal') return { ...entryAt(entry, from, to), isSet: true };
  if (entry.is !== 'stop') return entryAt(entry, from, to);
  const visit = { ...entry.stop.visit, from, to, is_written: true };
  return entryAt({ ...entry, stop: { ...entry.stop, visit } }, from, to);
}
