import { pushOnce } from '@/core/ui/pushOnce';
import type { TripAddress } from '@/records/tripAddress';
import { numberIn, readTripAddress, tripQueryOf, type TripParam } from '@/trips/facts/tripQuery';

export interface FilmAddress {
  trip: TripAddress;
  /** Null for the whole trip. Undefined leaves it to the trip with what its film begins. */
  dayId?: number | null;
}

export type FilmParam = TripParam | 'dayId' | 'watched';

export const readFilmAddress = (params: Partial<Record<FilmParam, string>>): FilmAddress => ({
  trip: { ...readTripAddress(params), isWatchOverMe: !!params.watched },
  dayId: params.dayId === undefined ? undefined : numberIn(params.dayId) || null,
});

export function openFilm(trip: TripAddress, dayId?: number | null): void {
  const query = tripQueryOf(trip);
  if (trip.isWatchOverMe) query.append('watched', 'yes');
  if (dayId !== undefined) query.append('dayId', String(dayId ?? 'all'));
  pushOnce(`/film?${query.toString()}`);
}
