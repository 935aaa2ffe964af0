import type { Party } from '../../../src/records/flightOffer';
import { wholeNumbers } from '../readQuery';
import type { Stay } from './hotelSearch';

/** Younger ones sleep in a cot. */
const NEEDS_BED = 3;

function listed(rooms = ''): Party[] {
  try {
    const list: unknown = JSON.parse(rooms);
    return Array.isArray(list) ? list : [];
  } catch {
    return [];
  }
}

/**
 * Searches name the people of each room, the page of a hotel only all of them. Both have to lead to
 * the same price, so it doesn't matter who sleeps where.
 */
export function readParty(asked: Record<string, string>): Pick<Stay, 'rooms' | 'sleepers'> {
  const parties = listed(asked.room_configs);
  const adults = parties.length
    ? parties.reduce((sum, { adults }) => sum + (Number(adults) || 0), 0)
    : Number(asked.adults) || 0;
  const ages = parties.length
    ? parties.flatMap(({ children }) => (Array.isArray(children) ? children : []))
    : wholeNumbers(asked.children_ages);
  const inBeds = Math.floor(adults) + ages.filter((age) => age >= NEEDS_BED).length;
  return {
    rooms: Math.max(1, parties.length || wholeNumbers(asked.rooms)[0] || 1),
    sleepers: Math.max(1, inBeds),
  };
}
