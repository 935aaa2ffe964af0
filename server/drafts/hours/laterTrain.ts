import type { TripStop } from '../../../src/records/trip';
import type { StoredDay } from '../../trips/trips';
import { stopsOf } from '../draftDays';
import { isHub } from '../plan';

const STEP = 5;
/** From the station to the first visit. */
const INTO_TOWN = 20;

/** The stations of a day whose hours are only what we thought: nobody has a ticket yet. */
const openHubs = (day: StoredDay): TripStop[] => {
  const hubs = stopsOf(day).filter((stop) => isHub(stop) && stop.visit);
  return hubs.some((stop) => stop.booking || stop.transit_hub_type === 'airport') ? [] : hubs;
};

/** When one sets out for another town; null on a day that begins where one has slept. */
export function leavesTownAt(day: StoredDay): number | null {
  const [first] = openHubs(day);
  return first?.visit ? (first.visit.leave ?? first.visit.from) : null;
}

/** When one can be at the first sight of the town to which a day goes. */
export const inTownAt = (day: StoredDay): number =>
  Math.max(...openHubs(day).map(({ visit }) => visit!.to)) + INTO_TOWN;

/** When its train to another town leaves the station, if it has one. */
export function trainAt(day: StoredDay): number | null {
  const [first] = openHubs(day);
  return first?.transit_hub_type === 'train_station' ? first.visit!.to : null;
}

/** The day with its train at least so late, and when it can go on from there. */
export function withLaterTrain(day: StoredDay, start: number): { day: StoredDay; from: number } {
  const hubs = openHubs(day);
  const by = Math.max(0, Math.ceil((start - leavesTownAt(day)!) / STEP) * STEP);
  const later = (stop: TripStop): TripStop => {
    if (!hubs.includes(stop)) return stop;
    const { from, to, leave, ...rest } = stop.visit!;
    const left = leave === undefined ? {} : { leave: leave + by };
    return { ...stop, visit: { ...rest, from: from + by, to: to + by, ...left } };
  };
  const destinations = stopsOf(day).map(later);
  const from = inTownAt(day) + by;
  return { day: { ...day, record: { ...day.record, destinations } }, from };
}
