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
    case 'hotel':
      return [tracking.room_name, tracking.board];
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
