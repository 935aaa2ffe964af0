import type { TripListItem } from '@/records/trip';

type Dated = Pick<TripListItem, 'from_date' | 'to_date'>;

const DAY = 86_400_000;

/** Dates may come with a time. Days are compared as texts. */
const dayOf = (value: string | null | undefined): string => (value ?? '').slice(0, 10);

export const firstDayOf = (trip: Dated): string => dayOf(trip.from_date) || dayOf(trip.to_date);
export const lastDayOf = (trip: Dated): string => dayOf(trip.to_date) || dayOf(trip.from_date);

/** Midnight of a day in UTC, so that a day never moves with the phone's time zone. */
export function utcDay(value: string | null | undefined): number | null {
  const parts = /^(\d{4})-(\d\d)-(\d\d)$/.exec(dayOf(value));
  return parts && Date.UTC(Number(parts[1]), Number(parts[2]) - 1, Number(parts[3]));
}

export type TripTimeStatus =
  | { kind: 'upcoming'; daysUntil: number }
  /** `day` counts from 1. */
  | { kind: 'active'; day: number; total: number };

/** How far off a trip is, or which of its days today is. Nothing for one that is over or undated. */
export function tripTimeStatus(trip: Dated, today: string): TripTimeStatus | null {
  const [start, end, now] = [trip.from_date, trip.to_date, today].map(utcDay);
  if (start === null || now === null) return null;
  if (start > now) return { kind: 'upcoming', daysUntil: (start - now) / DAY };
  if (end === null || end < now) return null;
  return { kind: 'active', day: (now - start) / DAY + 1, total: (end - start) / DAY + 1 };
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
