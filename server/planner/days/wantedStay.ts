import type { CityRecord, Hotel } from '../guide/places.types';
import type { Leg, Wish } from '../reading/wish.types';
import type { StayKind } from '../words/lexicon';
import { say, town, type Said } from '../words/said';
import { townOf } from './townOf';

/** How the guide names and describes what is no plain hotel. */
const kinds: Record<StayKind, RegExp> = {
  hostel: /\bhostel\b|\bYHA\b|\bcapsule\b/i,
  guesthouse: /\bguest ?house\b|\bpension\b|\bpensione\b|\bb&b\b|\bfamily inn\b/i,
  apartment: /\bapartments?\b|\bkitchenette\b/i,
  campsite: /\bcamp\b|\bcanvas cabins\b/i,
  ryokan: /\bryokan\b/i,
  riad: /\briad\b/i,
};

const isA = (kind: StayKind, { name, summary }: Hotel) => kinds[kind].test(`${name}. ${summary}`);

/** Where the traveller would like to sleep; everything, where the guide knows no such house. */
export function staysFor({ stays }: CityRecord, kind: StayKind | undefined): Hotel[] {
  const wanted = kind ? stays.filter((hotel) => isA(kind, hotel)) : [];
  return wanted.length > 0 ? wanted : stays;
}

/** The towns in which the planner knows no house of the kind that was asked for. */
export function missingStays(legs: Leg[], { taste, hotel, own }: Wish): Said[] {
  const { stay: kind } = taste;
  if (!kind || hotel || own) return [];
  const without = legs.filter(
    ({ place }) => place.type === 'town' || !place.city.stays.some((each) => isA(kind, each)),
  );
  const names = [...new Set(without.map((leg) => townOf(leg).name))];
  return names.length > 0 ? [say(`no_${kind}`, { place: { all: names.map(town) } })] : [];
}
