import { metresBetween } from '../facts/position';
import type { OpenWindow } from '@/records/destination';

import { estimateLegSeconds } from '../timing/legEstimates';
import { BOOKING_GRACE_MINUTES } from '../timing/reservation';

export const DEFAULT_DAY_START_MINUTES = 510;
export const DEFAULT_VISIT_MINUTES = 60;
export const MIN_ENTRY_BEFORE_CLOSE_MINUTES = 30;

export interface OptimizerStop {
  id: string;
  lat: number;
  lng: number;
  name?: string;
  /** What keeps its place in the order. The first and the last stop always do. */
  fixed?: 'start' | 'end' | 'journey';
  visitMinutes?: number;
  bookingMinutes?: number | null;
  bookingLatestMinutes?: number | null;
  /** Of that date. None: closed. Null: nobody knows. A booking counts instead of them. */
  windows?: OpenWindow[] | null;
}

/** Measured travel. Rows lead from a stop, columns to one; what is missing is estimated. */
export interface TravelMatrix {
  stopIds: (string | number)[];
  seconds: (number | null)[][];
  meters: (number | null)[][];
  /** Pairs of places in `stopIds` between which nobody can travel, either way. */
  noRoute?: [number, number][];
}

export interface OptimizerInput {
  /** The first is where the day starts, the last where it ends. */
  stops: OptimizerStop[];
  mode?: string | null;
  matrix?: TravelMatrix | null;
  dayStartMinutes?: number;
}

/** The first and the last second at which a visit may begin. */
type Entry = [first: number, last: number];

interface ModelStop {
  id: string;
  isFixed: boolean;
  isBooked: boolean;
  visitSeconds: number;
  /** By their time. None: closed. Null: at any time. */
  entries: Entry[] | null;
}

interface Leg {
  seconds: number;
  meters: number;
  isEstimated: boolean;
  isForbidden: boolean;
}

/** A day in seconds after midnight, its stops named by their places in the input. */
export interface RouteModel {
  stops: ModelStop[];
  /** From a stop to another. */
  legs: Leg[][];
  startSeconds: number;
}

function entriesOf(stop: OptimizerStop): Entry[] | null {
  const { bookingMinutes: booked, bookingLatestMinutes, windows } = stop;
  if (typeof booked === 'number' && Number.isFinite(booked)) {
    const latest = Math.max(booked, bookingLatestMinutes ?? booked + BOOKING_GRACE_MINUTES);
    return [[booked * 60, latest * 60]];
  }
  if (!windows) return null;
  return windows
    .map(([open, close]): Entry => [open * 60, (close - MIN_ENTRY_BEFORE_CLOSE_MINUTES) * 60])
    .filter(([first, last]) => last >= first)
    .sort(([a], [b]) => a - b);
}

function legsOf({ stops, mode, matrix }: OptimizerInput): Leg[][] {
  const rows = new Map(matrix?.stopIds.map((id, row) => [String(id), row]));
  const rowOf = (stop: OptimizerStop) => rows.get(stop.id) ?? -1;
  const measured = (cells: (number | null)[][] | undefined, from: number, to: number) => {
    const cell = cells?.[from]?.[to];
    return typeof cell === 'number' && Number.isFinite(cell) && cell >= 0 ? cell : null;
  };
  const pairs = new Set(matrix?.noRoute?.flatMap(([a, b]) => [`${a} ${b}`, `${b} ${a}`]));
  const points = stops.map(({ lat, lng }) => ({ latitude: lat, longitude: lng }));
  return stops.map((from, i) =>
    stops.map((to, j) => {
      const [a, b] = [rowOf(from), rowOf(to)];
      const seconds = measured(matrix?.seconds, a, b);
      return {
        seconds: Math.round(seconds ?? estimateLegSeconds(points[i], points[j], mode)),
        meters: measured(matrix?.meters, a, b) ?? metresBetween(points[i], points[j]),
        isEstimated: seconds === null,
        isForbidden: i !== j && pairs.has(`${a} ${b}`),
      };
    }),
  );
}

export function buildModel(input: OptimizerInput): RouteModel {
  const isEnd = (i: number) => i === 0 || i === input.stops.length - 1;
  return {
    legs: legsOf(input),
    startSeconds: 60 * (input.dayStartMinutes ?? DEFAULT_DAY_START_MINUTES),
    stops: input.stops.map((stop, i) => ({
      id: stop.id,
      isFixed: isEnd(i) || !!stop.fixed,
      isBooked: Number.isFinite(stop.bookingMinutes),
      visitSeconds: 60 * (stop.visitMinutes ?? (isEnd(i) ? 0 : DEFAULT_VISIT_MINUTES)),
      entries: entriesOf(stop),
    })),
  };
}
