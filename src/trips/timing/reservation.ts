import type { ReservationKind, ReservedTime, StopReservation } from './timing.types';

export const RESERVATION_ARRIVE_EARLY_MINUTES = 10;
/** How late a booking may still start that names no latest time. */
export const BOOKING_GRACE_MINUTES = 10;

/** How long a visit with a booking takes. */
export const RESERVATION_VISIT_MINUTES: Record<ReservationKind, number> = {
  lightning_lane: 45,
  virtual_queue: 45,
  show: 30,
  dining: 75,
  other: 60,
};

const isKind = (value: unknown): value is ReservationKind =>
  typeof value === 'string' && Object.hasOwn(RESERVATION_VISIT_MINUTES, value);

/** Minutes after midnight of "9:05" or "09:05", else null. */
export function hhmmToMinutes(value: unknown): number | null {
  const read = typeof value === 'string' && /^(\d{1,2}):(\d\d)$/.exec(value.trim());
  if (!read) return null;
  const [hours, minutes] = read.slice(1).map(Number);
  return hours < 24 && minutes < 60 ? hours * 60 + minutes : null;
}

/** The booking of a stop, when it is one for a time of the day. Hotels have bookings, too. */
export function parseReservation(booking: unknown): StopReservation | null {
  const record = (booking ?? {}) as Record<string, unknown>;
  if (record.source !== 'reservation') return null;
  const start = hhmmToMinutes(record.start_time);
  const from = hhmmToMinutes(record.window_start);
  const to = hhmmToMinutes(record.window_end);
  const anchorMinutes = start ?? from;
  if (anchorMinutes === null) return null;
  const text = (value: unknown) => (value ? String(value) : undefined);
  const [passType, park, confirmationNumber] = [
    record.pass_type,
    record.park,
    record.confirmation_number,
  ].map(text);
  return {
    kind: isKind(record.kind) ? record.kind : 'other',
    anchorMinutes,
    ...(start !== null && { startMinutes: start }),
    ...(from !== null && { windowStart: from }),
    ...(from !== null && to !== null && to > from && { windowEnd: to }),
    ...(passType && { passType }),
    ...(park && { park }),
    ...(confirmationNumber && { confirmationNumber }),
  };
}

/** Between which minutes the traveller is expected. `latest` is infinite when nobody says it. */
export function reservationArrivalBounds(reservation: ReservedTime) {
  const { startMinutes: start, windowStart, windowEnd } = reservation;
  const earliest = windowStart ?? Math.max(0, (start ?? 0) - RESERVATION_ARRIVE_EARLY_MINUTES);
  return { earliest, latest: Math.max(earliest, windowEnd ?? start ?? Infinity) };
}

export const visitMinutesOf = ({ kind }: ReservedTime): number =>
  RESERVATION_VISIT_MINUTES[kind] ?? RESERVATION_VISIT_MINUTES.other;

/** A booked time begins on time, a window on arrival. */
export function reservationVisit(reservation: ReservedTime, arrival: number) {
  const begins = reservation.startMinutes ?? reservationArrivalBounds(reservation).earliest;
  const visitStart = Math.max(arrival, begins);
  return {
    visitStart,
    departure: visitStart + visitMinutesOf(reservation),
    waitMinutes: visitStart - arrival,
  };
}
