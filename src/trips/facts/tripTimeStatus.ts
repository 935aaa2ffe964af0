import type { TripListItem } from '@/records/trip';

import { calculateDuration, currentTripDayIndex, daysBetween, parseLocalDate } from './tripDates';

type Dated = Pick<TripListItem, 'from_date' | 'to_date'>;

/** Dates may come with a time. Days are compared as texts. */
const dayOf = (value: string | null | undefined): string => (value ?? '').slice(0, 10);

export const firstDayOf = (trip: Dated): string => dayOf(trip.from_date) || dayOf(trip.to_date);
export const lastDayOf = (trip: Dated): string => dayOf(trip.to_date) || dayOf(trip.from_date);

type TripTimeStatus =
  | { kind: 'upcoming'; daysUntil: number }
  /** `day` counts from 1. */
  | { kind: 'active'; day: number; total: number };

/** How far off a trip is, or which of its days today is. Nothing for one that is over or undated. */
export function tripTimeStatus(
  { from_date, to_date }: Dated,
  today: string,
): TripTimeStatus | null {
  const [start, now] = [from_date, today].map(parseLocalDate);
  if (!start || !now) return null;
  if (start > now) return { kind: 'upcoming', daysUntil: daysBetween(now, start) };
  const day = currentTripDayIndex(from_date, to_date, now);
  const total = calculateDuration(from_date, to_date);
  return day && total ? { kind: 'active', day, total } : null;
}

/** The trip that the traveller is on, or else the one that begins next. */
export function pickNextUpTripId(trips: readonly TripListItem[], today: string): number | null {
  const own = trips
    .filter((trip) => !trip.is_watched)
    .map((trip) => ({ trip, kind: tripTimeStatus(trip, today)?.kind }));
  const first = (kind: TripTimeStatus['kind']) =>
    own
      .filter((one) => one.kind === kind)
      .sort((a, b) => compareTexts(firstDayOf(a.trip), firstDayOf(b.trip)))[0]?.trip.id;
  return first('active') ?? first('upcoming') ?? null;
}

export const compareTexts = (a: string, b: string): number => (a < b ? -1 : a > b ? 1 : 0);
