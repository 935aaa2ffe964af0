/*
 * Adds up adults and children over all rooms and writes them behind the count of rooms. The text
 * for that count is looked up by key, so roomsTexts is imported just for its effect.
 */
import type { LocaleCode } from '@/core/texts/locales';
import { textIn } from '@/core/texts/texts';
import type { Party } from '@/records/flightOffer';
import { formatTripPeople, SUBTITLE_SEPARATOR } from '@/trips/words/tripPeople';

import './roomsTexts';

/** "2 rooms · 2 adults, 1 kid" */
export function formatRooms(locale: LocaleCode, rooms: Party[]): string {
  const sum = (count: (room: Party) => number) => rooms.reduce((all, room) => all + count(room), 0);
  const people = formatTripPeople(
    locale,
    sum((room) => room.adults),
    sum((room) => room.children.length),
  );
  return [textIn(locale, 'rooms.count', { count: rooms.length }), people].join(SUBTITLE_SEPARATOR);
}
