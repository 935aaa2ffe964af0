import type { DayItinerary, Place } from '@/records/trip';

interface StopPhoto {
  /** A stored file where a saved trip has put one in the place of the address. */
  uri: string;
  name: string;
}

/** The first picture of a place. */
export function photoOf(place: Place | null | undefined): StopPhoto | null {
  const photo = place?.photos_with_attribution?.find(({ url }) => url);
  return photo ? { uri: photo.url, name: place?.name ?? '' } : null;
}

/** A picture for each of the places that a day shows, each once. */
export function photosOfDay(day: DayItinerary, most = Infinity): StopPhoto[] {
  const found = new Map<string, StopPhoto>();
  for (const stop of day.destinations ?? []) {
    const photo = photoOf(stop);
    if (photo && !found.has(photo.uri)) found.set(photo.uri, photo);
  }
  return [...found.values()].slice(0, most);
}
