import { pushOnce } from '@/core/ui/pushOnce';
import type { TripAddress } from '@/records/tripAddress';
import { numberIn, readTripAddress, tripQueryOf, type TripParam } from '@/trips/facts/tripQuery';

export interface FilmAddress {
  trip: TripAddress;
  /** Null leaves it to the trip with what its film begins. */
  dayId: number | null;
}

export type FilmParam = TripParam | 'dayId';

export const readFilmAddress = (params: Partial<Record<FilmParam, string>>): FilmAddress => ({
  trip: readTripAddress(params),
  dayId: numberIn(params.dayId) || null,
});

export function openFilm(trip: TripAddress, dayId?: number | null): void {
  const query = tripQueryOf(trip);
  if (dayId) query.append('dayId', String(dayId));
  pushOnce(`/film?${query.toString()}`);
}
