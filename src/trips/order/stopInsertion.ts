import type { Place, TripStop } from '@/records/trip';

import { metresBetween, type Position, positionOf } from '../facts/position';
import { toStop } from '../timing/toStop';
import { isAirport, timingOf } from './optimizerInput';
import { DEFAULT_VISIT_MINUTES, type OptimizerStop } from './routeModel';
import { isBetterScore, type OrderScore, scoreOrder } from './scoreOrder';

/** From an airport, what lies further away is reached by plane. */
export const FLIGHT_LEG_METERS = 100_000;

/** A stop of the day that a new one joins. */
export interface InsertionStop {
  /** Null for a stop that nobody can place: it keeps its number and counts for nothing else. */
  position: Position | null;
  airport: boolean;
  bookingMinutes?: number | null;
  bookingLatestMinutes?: number | null;
  visitMinutes?: number;
}

interface Options {
  /** How the traveller gets around that day; by car when it isn't said. */
  mode?: string | null;
  newStopVisitMinutes?: number;
}

function placed(place: Place | null | undefined): Position | null {
  const position = positionOf(place);
  return position && (position.latitude !== 0 || position.longitude !== 0) ? position : null;
}

const NO_DETAILS = { destinationDetails: new Map() };

export const insertionStopsForDay = (stops: TripStop[] | null | undefined): InsertionStop[] =>
  (stops ?? []).map((stop) => {
    const { windows: _hours, ...booking } = timingOf(toStop(stop, NO_DETAILS), 'mo');
    return { position: placed(stop), airport: isAirport(stop), ...booking };
  });

/** Stops that are still being chosen have no bookings. */
export const insertionStopsForDraft = (stops: Place[] | null | undefined): InsertionStop[] =>
  (stops ?? []).map((stop) => ({ position: placed(stop), airport: isAirport(stop) }));

/** Before the last stop, where the traveller sleeps. */
export const fallbackInsertIndex = (count: number): number => (count >= 2 ? count - 1 : count);

function isFlight(from: InsertionStop, to: InsertionStop): boolean {
  if (!from.airport) return false;
  const isFar =
    from.position && to.position && metresBetween(from.position, to.position) > FLIGHT_LEG_METERS;
  return to.airport || !!isFar;
}

const optimizerStop = (
  id: string,
  { latitude: lat, longitude: lng }: Position,
  timing: Partial<OptimizerStop>,
): OptimizerStop => ({ ...timing, id, lat, lng });

/** Where a new stop fits best: it goes before the stop that has this index now. */
export function bestInsertIndex(
  stops: InsertionStop[],
  point: Pick<Place, 'latitude' | 'longitude'> | null | undefined,
  { mode, newStopVisitMinutes = DEFAULT_VISIT_MINUTES }: Options = {},
): number {
  const place = placed(point);
  let best: { gap: number; score: OrderScore } | null = null;
  const known = stops.map(({ position, airport: _airport, ...timing }, i) => {
    const isEnd = i === 0 || i === stops.length - 1;
    const visitMinutes = isEnd ? 0 : (timing.visitMinutes ?? DEFAULT_VISIT_MINUTES);
    return position ? optimizerStop(String(i), position, { ...timing, visitMinutes }) : [];
  });
  // From the last gap to the first, so that of equal ones the later wins.
  for (let gap = stops.length - 1; place && gap >= 1; gap--) {
    if (isFlight(stops[gap - 1], stops[gap])) continue;
    const added = optimizerStop('new', place, { visitMinutes: newStopVisitMinutes });
    const day = [...known.slice(0, gap), added, ...known.slice(gap)].flat();
    if (day.length < 2) continue;
    const order = day.map(({ id }) => id);
    const score = scoreOrder({ stops: day, mode }, order);
    if (!best || isBetterScore(score, best.score)) best = { gap, score };
  }
  return best?.gap ?? fallbackInsertIndex(stops.length);
}
