import type { LocaleCode } from '@/core/texts/locales';
import { textIn } from '@/core/texts/texts';
import type { HotelRoom } from '@/records/hotelOffer';
import type { HotelTracking, PriceTracking } from '@/records/priceTracking';

import { cabinLabelKey } from '../cruises/cabins';

import '../cruises/sailingTexts';

/** The room that a hotel's watch follows. Without a name, it follows the cheapest. */
export type RoomPin = Pick<HotelTracking, 'room_name' | 'board'>;

function pinnedParts(locale: LocaleCode, watch: PriceTracking): (string | null | undefined)[] {
  switch (watch.kind) {
    case 'hotel':
      return [watch.room_name, watch.board];
    case 'cruise':
      return [watch.cabin_category && textIn(locale, cabinLabelKey(watch.cabin_category))];
    default:
      return watch.flight_numbers ?? [];
  }
}

/** The one offer that is watched. Empty where it is whichever is the cheapest. */
export const trackingPin = (locale: LocaleCode, watch: PriceTracking): string =>
  pinnedParts(locale, watch).filter(Boolean).join(' · ');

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
