import type { Party } from '@/records/flightOffer';
import type { HotelSearchParams } from '@/records/hotelOffer';

const USUAL_ROOM: Party = { adults: 2, children: [] };

export const roomConfigs = (rooms: Party[]): string =>
  JSON.stringify(rooms.map(({ adults, children }) => ({ adults, children })));

const isCount = (value: unknown): value is number => Number.isInteger(value) && Number(value) >= 0;

const partyIn = ({ adults, children }: Partial<Party>): Party => ({
  adults: isCount(adults) ? Math.max(1, adults) : 1,
  children: Array.isArray(children) ? children.filter(isCount) : [],
});

/** The rooms of a search. It may come out of an address, so nothing in it is taken for granted. */
export function roomsOf({ room_configs }: Pick<HotelSearchParams, 'room_configs'>): Party[] {
  try {
    const rooms: unknown = JSON.parse(room_configs);
    if (Array.isArray(rooms) && rooms.length) return rooms.map((room) => partyIn(room ?? {}));
  } catch {
    // As if nobody had said who comes along.
  }
  return [USUAL_ROOM];
}

/** All who come along, as everybody asks for them who doesn't care who sleeps where. */
export const partyFromRooms = (rooms: Party[]) => ({
  adults: rooms.reduce((sum, { adults }) => sum + adults, 0),
  rooms: rooms.length,
  children_ages: rooms.flatMap(({ children }) => children),
});
