import { openFilm } from '@/film/screen/filmAddress';
import type { DayItinerary } from '@/records/trip';
import { mapRouteOf } from '@/trips/facts/overviewRoute';
import { mapPositionOf } from '@/trips/facts/position';

import type { TripPage } from './tripPage.types';

type FilmedPage = Pick<TripPage, 'trip' | 'tripType'> & { day?: DayItinerary };

/** Whether there is somewhere to fly to. Who watches over somebody follows them on the map instead. */
export function hasFilm({ trip, tripType, day }: FilmedPage): boolean {
  if (!trip || (tripType !== 'user_trip' && trip.watch_over_me_share_token)) return false;
  const stops = day ? (day.destinations ?? []) : mapRouteOf(trip);
  return stops.filter((stop) => mapPositionOf(stop)).length > 1;
}

/** Lets the trip of a page fly by, or the day that the page is about. */
export function playFilm({ trip, tripType: type, day }: FilmedPage): void {
  if (!trip) return;
  const { id, user_id: userId, share_token: shareToken } = trip;
  openFilm({ id, type, userId, shareToken }, day?.id);
}
