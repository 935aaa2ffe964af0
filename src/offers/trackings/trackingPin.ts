import type { LocaleCode } from '@/core/texts/locales';
import { textIn } from '@/core/texts/texts';
import type { HotelRoom } from '@/records/hotelOffer';
import type { HotelTracking, PriceTracking } from '@/records/priceTracking';

import { cabinLabelKey } from '../cruises/cabins';

import '../cruises/sailingTexts';

/** The room that a hotel's tracking follows. Without a name, it follows the cheapest. */
export type RoomPin = Pick<HotelTracking, 'room_name' | 'board'>;

function pinnedParts(locale: LocaleCode, tracking: PriceTracking): (string | null | undefined)[] {
  switch (tracking.kind) {
    case 'hotel': {
      // The latest check names it in the language of today.
      const { room, board } = tracking.last_offer_summary ?? {};
      return [
        tracking.room_name && (room || tracking.room_name),
        tracking.board && (board || tracking.board),
      ];
    }
    case 'cruise':
      return [tracking.cabin_category && textIn(locale, cabinLabelKey(tracking.cabin_category))];
    default:
      return tracking.flight_numbers ?? [];
  }
}

/** The one offer that is tracked. Empty where it is whichever is the cheapest. */
export const trackingPin = (locale: LocaleCode, tracking: PriceTracking): string =>
  pinnedParts(locale, tracking).filter(Boolean).join(' · ');

export const roomPin = (room: HotelRoom | null): RoomPin => ({
  room_name: (room?.name_original || room?.name || '').trim(),
  board: (room?.board ?? '').trim(),
});

const isAlike = (a: string, b: string) => a.trim().toLowerCase() === b.trim().toLowerCase();

/** A pin without a board takes any. */
export function roomMatchesPin(room: HotelRoom, pin: RoomPin): boolean {
  const { room_name, board } = roomPin(room);
  const hasBoard = !pin.board || isAlike(board, pin.board);
  return !!pin.room_name && isAlike(room_name, pin.room_name) && hasBoard;
}

/** With what the latest check found out about it. */
export interface TrackedRoom extends RoomPin {
  refundable?: boolean;
}

/** The tracked room among those of today. Of several that are alike, the one nearest to the price. */
export function findTrackedRoom(
  rooms: HotelRoom[],
  { refundable, ...pin }: TrackedRoom,
  price = 0,
): HotelRoom | undefined {
  // Boards have their names in the language of whoever picked them. One that no room has is foreign.
  const isForeign = !rooms.some((room) => isAlike(roomPin(room).board, pin.board));
  const known = isForeign ? { ...pin, board: '' } : pin;
  const isSold = (room: HotelRoom) =>
    roomMatchesPin(room, known) && (refundable ?? room.refundable) === room.refundable;
  const apart = (room: HotelRoom) => Math.abs((room.price ?? Infinity) - price);
  return rooms.filter(isSold).sort((a, b) => apart(a) - apart(b) || 0)[0];
}
