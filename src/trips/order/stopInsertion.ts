import type { OpenWindow } from '@/records/destination';
import type { Place, TripStop } from '@/records/trip';

import { isHub } from '../facts/hubs';
import { metresBetween, type Position, positionOf } from '../facts/position';
import { isLodging } from '../facts/sleepPlace';
import { toStop } from '../timing/toStop';
import { timingOf } from './optimizerInput';
import { DEFAULT_VISIT_MINUTES, type OptimizerStop } from './routeModel';
import { isBetterScore, type OrderScore, scoreOrder } from './scoreOrder';

/** From a station or an airport, what lies further away is reached by train or plane. */
export const FLIGHT_LEG_METERS = 100_000;

/** A stop of the day that a new one joins. */
export interface InsertionStop {
  /** Null for a stop that nobody can place: it keeps its number and counts for nothing else. */
  position: Position | null;
  /** A station or an airport. */
  hub: boolean;
  isBed: boolean;
  bookingMinutes?: number | null;
  bookingLatestMinutes?: number | null;
  visitMinutes?: number;
  /** When the plan is through with it. */
  until?: number;
}

interface Options {
  /** How the traveller gets around that day; by car when it isn't said. */
  mode?: string | null;
  newStopVisitMinutes?: number;
  /** When one would go there; at any time when it isn't said. */
  hours?: OpenWindow[];
}

function placed(place: Place | null | undefined): Position | null {
  const position = positionOf(place);
  return position && (position.latitude !== 0 || position.longitude !== 0) ? position : null;
}

const NO_DETAILS = { destinationDetails: new Map() };

const insertionStop = (stop: Place): InsertionStop => ({
  position: placed(stop),
  hub: isHub(stop),
  isBed: isLodging(stop),
});

export const insertionStopsForDay = (stops: TripStop[] | null | undefined): InsertionStop[] =>
  (stops ?? []).map((stop) => {
    const { windows: _hours, ...booking } = timingOf(toStop(stop, NO_DETAILS), 'mo');
    return { ...insertionStop(stop), ...booking, until: stop.visit?.to };
  });

/** Stops that are still being chosen have no bookings. */
export const insertionStopsForDraft = (stops: Place[] | null | undefined): InsertionStop[] =>
  (stops ?? []).map(insertionStop);

/** Before the last stop, which is most often the bed. */
const usualIndex = (stops: InsertionStop[]): number =>
  stops.length >= 2 || stops[0]?.isBed ? stops.length - 1 : stops.length;

function isJourney(from: InsertionStop, to: InsertionStop): boolean {
  if (!from.hub) return false;
  const isFar =
    from.position && to.position && metresBetween(from.position, to.position) > FLIGHT_LEG_METERS;
  return to.hub || !!isFar;
}

/** The stops of the town in which a place lies, from `first` up to before `end`: journeys part them. */
function townAround(place: Position, stops: InsertionStop[]): [first: number, end: number] {
  const metres = stops.map(({ position }) =>
    position ? metresBetween(position, place) : Infinity,
  );
  const nearest = metres.indexOf(Math.min(...metres));
  const arrivals = stops.flatMap((stop, i) => (i && isJourney(stops[i - 1], stop) ? i : []));
  return [
    arrivals.findLast((i) => i <= nearest) ?? 0,
    arrivals.find((i) => i > nearest) ?? stops.length,
  ];
}

const optimizerStop = (
  id: string,
  { latitude: lat, longitude: lng }: Position,
  timing: Partial<OptimizerStop>,
): OptimizerStop => ({ ...timing, id, lat, lng });

/** How many minutes of waiting, or after its hours, a visit costs that begins then. */
const minutesOff = (hours: OpenWindow[] = [], begins = 0, visit: number): number =>
  Math.min(...hours.map(([from, to]) => Math.max(from - begins, begins + visit - to, 0)));

/** Where a new stop fits best: it goes before the stop that has this index now. */
export function bestInsertIndex(
  stops: InsertionStop[],
  point: Pick<Place, 'latitude' | 'longitude'> | null | undefined,
  { mode, newStopVisitMinutes = DEFAULT_VISIT_MINUTES, hours }: Options = {},
): number {
  const place = placed(point);
  if (!place || stops.length < 2) return usualIndex(stops);
  const [first, end] = townAround(place, stops);
  // One sees the town before leaving from its station, or after arriving there.
  if (end - first === 1) return first > 0 && stops[first].hub ? end : first;
  let best: { gap: number; off: number; score: OrderScore } | null = null;
  const known = stops.map(({ position, ...timing }, i) => {
    const isEnd = i === 0 || i === stops.length - 1;
    const visitMinutes = isEnd ? 0 : (timing.visitMinutes ?? DEFAULT_VISIT_MINUTES);
    return position ? optimizerStop(String(i), position, { ...timing, visitMinutes }) : [];
  });
  // From the last gap to the first, so that of equal ones the later wins.
  for (let gap = end - 1; gap > first; gap--) {
    const added = optimizerStop('new', place, { visitMinutes: newStopVisitMinutes });
    const day = [...known.slice(0, gap), added, ...known.slice(gap)].flat();
    if (day.length < 2) continue;
    const order = day.map(({ id }) => id);
    const score = scoreOrder({ stops: day, mode }, order);
    const begins = stops.slice(0, gap).findLast(({ until }) => until)?.until;
    const off = minutesOff(hours, begins, newStopVisitMinutes);
    if (!best || off < best.off || (off === best.off && isBetterScore(score, best.score)))
      best = { gap, off, score };
  }
  return best?.gap ?? usualIndex(stops);
}
