import type { Restaurant } from '@/records/restaurant';
import type { TripStop } from '@/records/trip';

const MOST_TEXT = 150;
const MOST_CUISINES = 3;

function addressOf({ address }: Restaurant): string | undefined {
  if (typeof address !== 'object') return address || undefined;
  return address?.formatted || address?.city || undefined;
}

/** A restaurant as what draws stops and leads to them knows it. */
export const stopOfRestaurant = (restaurant: Restaurant): TripStop => ({
  name: restaurant.name,
  latitude: restaurant.latitude,
  longitude: restaurant.longitude,
  formatted_address: addressOf(restaurant),
});

/** What fits on a card. */
export function excerptOf({ description }: Restaurant): string {
  const letters = [...(description ?? '')];
  return letters.length > MOST_TEXT ? `${letters.slice(0, MOST_TEXT).join('')}…` : letters.join('');
}

/** "Seafood · Grill · Bar · +2" */
export function cuisineOf({ cuisine }: Restaurant): string {
  const all = cuisine ?? [];
  const more = all.length - MOST_CUISINES;
  return [...all.slice(0, MOST_CUISINES), ...(more > 0 ? [`+${more}`] : [])].join(' · ');
}

export const photosOf = ({ photos }: Restaurant): string[] =>
  [photos ?? []].flat().flatMap(({ url }) => url || []);
