/*
 * Checks a hotel summary that came in as unknown data and hands it on, unchanged, as a stay whose
 * nights are certain.
 */
import type { HotelSummary } from '../../src/records/booking';
import { isDate } from '../core/dates';

export type BookedStay = HotelSummary & Required<Pick<HotelSummary, 'checkin' | 'checkout'>>;

const isText = (value: unknown) => value === undefined || typeof value === 'string';

function isParty(room: unknown): boolean {
  const { adults, children } = (room ?? {}) as Record<string, unknown>;
  return typeof adults === 'number' && Array.isArray(children);
}

/** Null where it doesn't say which nights are booked in which hotel. */
export function bookedStay(summary: unknown): BookedStay | null {
  const { name, checkin, checkout, room, board, party } = (summary ?? {}) as Record<
    string,
    unknown
  >;
  // Dates are compared as text. Equal dates fail as well, so a stay has at least one night:
  // 2030-08-07 to 2030-08-07 gives null.
  const hasNights = isDate(checkin) && isDate(checkout) && checkin < checkout;
  const isNamed = typeof name === 'string' && !!name.trim() && isText(room) && isText(board);
  const isShared = party === undefined || (Array.isArray(party) && party.every(isParty));
  return hasNights && isNamed && isShared ? (summary as BookedStay) : null;
}
