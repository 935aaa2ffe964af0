import type { DayItinerary, Place } from '@/records/trip';

export interface SeaPorts {
  /** The names of the ports before and after, or null. */
  from: string | null;
  to: string | null;
}

type CruiseDay = Pick<DayItinerary, 'at_sea' | 'overnight_aboard'>;

/** The ship sails all day, and there is no port. */
export const isAtSeaDay = (day: CruiseDay): boolean => day.at_sea === true;

/** Whether a day may become a day at sea: the ship is slept on before and after it. */
export function canBeAtSea(days: readonly CruiseDay[], index: number): boolean {
  const day = days[index];
  if (!day) return false;
  return (
    isAtSeaDay(day) || (day.overnight_aboard === true && days[index - 1]?.overnight_aboard === true)
  );
}

/** Between which ports the ship sails: the last stop before the day, and the first one after it. */
export function seaLegPorts<Day>(
  days: readonly Day[],
  index: number,
  stopsOf: (day: Day) => readonly Pick<Place, 'name' | 'city'>[] | null | undefined,
): SeaPorts {
  // The last stop ashore may be a bar.
  const nameAt = (end: 0 | -1) => (day: Day) => {
    const stop = stopsOf(day)?.at(end);
    return stop?.city || stop?.name || [];
  };
  return {
    from: days.slice(0, Math.max(index, 0)).flatMap(nameAt(-1)).at(-1) ?? null,
    to: days.slice(index + 1).flatMap(nameAt(0))[0] ?? null,
  };
}

/** The first names of a list of stops, and how many more there are. */
export function stopNamesForConfirm(stops: readonly Place[] | null | undefined, limit = 3) {
  const names = (stops ?? []).flatMap(({ name }) => name || []);
  return {
    names: names.slice(0, limit).join(', '),
    more: Math.max(0, names.length - limit),
  };
}
