import type { Place } from '../../src/records/trip';
import { kilometres } from '../planner/guide/distance';
import type { StoredDay } from '../trips/trips';
import type { RouteStop } from './directionRoutes';

/** On a day by bus or car people still walk this far, */
const SHORT_WALK_KM = 1.5;
/** and nobody walks farther than this, as on the way back from a day outside the city. */
const LONGEST_WALK_KM = 5;
/** A boat waits in the city: who comes from farther inland goes back the way they came. */
const WAY_TO_A_BOAT_KM = 25;
const BY_LAND = ['train', 'bus', 'car'];

function stopsOf(
  places: Place[],
  modeTo: (index: number) => string,
  longestWalk = LONGEST_WALK_KM,
): RouteStop[] {
  const stops = places
    .map(({ name, latitude, longitude }, index) => ({
      name,
      lat: Number(latitude ?? NaN),
      lng: Number(longitude ?? NaN),
      modeHere: modeTo(index),
    }))
    .filter(({ lat, lng }) => Number.isFinite(lat) && Number.isFinite(lng));
  return stops.map(({ name, lat, lng, modeHere }, index) => {
    const next = stops[index + 1];
    if (!next) return { name, lat, lng };
    const km = kilometres({ lat, lng }, next);
    const modes = km < SHORT_WALK_KM ? ['walking'] : [next.modeHere, modeHere, 'car'];
    const isInland = km > WAY_TO_A_BOAT_KM && BY_LAND.includes(modeHere);
    const mode = modes.find(
      (one) => !(one === 'walking' && km >= LONGEST_WALK_KM) && !(one === 'boat' && isInland),
    );
    return { name, lat, lng, mode: mode === 'walking' && km > longestWalk ? 'car' : mode };
  });
}

/** The stops of a day and how people go on from each. */
export const dayStops = ({ record }: Pick<StoredDay, 'record'>) =>
  stopsOf(record.destinations ?? [], () => record.transportation_mode ?? 'walking');

/**
 * One point a day, as the map of the whole trip shows them. Who walks on a day doesn't walk from its
 * first sight to that of the next.
 */
export const tripStops = (days: Pick<StoredDay, 'routePoint'>[]) =>
  stopsOf(
    days.map((day) => day.routePoint),
    (index) => days[index].routePoint.leg_transportation_mode ?? 'car',
    SHORT_WALK_KM,
  );
