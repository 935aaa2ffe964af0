import { openFilm } from '@/film/screen/filmAddress';
import type { DayItinerary } from '@/records/trip';
import { mapRouteOf } from '@/trips/facts/overviewRoute';
import { mapPositionOf } from '@/trips/facts/position';

import { isWatchedPage } from './isWatchedPage';
import type { TripPage } from './tripPage.types';

type FilmedPage = Pick<TripPage, 'trip' | 'tripType'> & { day?: DayItinerary };

/** Whether there is somewhere to fly to. */
export function hasFilm({ trip, day }: FilmedPage): boolean {
  if (!trip) return false;
  const stops = day ? (day.destinations ?? []) : mapRouteOf(trip);
  return stops.filter((stop) => mapPositionOf(stop)).length > 1;
}

/** Lets the trip of a page fly by, or the day that the page is about. `isWhole` begins with no day. */
export function playFilm(page: FilmedPage, { isWhole = false } = {}): void {
  const { trip, tripType: type, day } = page;
  if (!trip) return;
  const { id, user_id: userId, share_token, watch_over_me_share_token: watchToken } = trip;
  const isWatchOverMe = isWatchedPage(page);
  const shareToken = isWatchOverMe ? watchToken : share_token;
  openFilm(
    { id, type, userId, shareToken, isWatchOverMe },
    isWhole || isWatchOverMe ? null : day?.id,
  );
}
