import type { Trip } from '@/records/trip';
import { photoOf, photosOfDay } from './dayPhotos';
import { allDaysOf } from './tripDays';

/** The picture that stands for the whole trip: the best of its way, as far as there is one. */
export function coverPhotoOf(trip: Trip): string | null {
  for (const point of trip.route ?? []) {
    const photo = photoOf(point);
    if (photo) return photo.uri;
  }
  for (const day of allDaysOf(trip)) {
    const [photo] = photosOfDay(day, 1);
    if (photo) return photo.uri;
  }
  return photoOf(trip.start_location)?.uri ?? null;
}
