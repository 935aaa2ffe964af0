import { openFilm } from '@/film/screen/filmAddress';
import type { DayItinerary } from '@/records/trip';
import { mapRouteOf } from '@/trips/facts/overviewRoute';
import { mapPositionOf } from '@/trips/facts/position';

import type { TripPage } from './tripPage.types';

type FilmedPage = Pick<TripPage, 'trip' | 'tripType'> & { day?: DayItinerary };

/** Whether there is somewhere to fly to. */
export function hasFilm({ trip, day }: FilmedPage): boolean {
  if (!trip) return false;
  const stops = day ? (day.destinations ?? []) : mapRouteOf(trip);
  return stops.filter((stop) => mapPositionOf(stop)).length > 1;
}

/** The trip of somebody who lets others watch over them. Their own page has the token, too. */
export const isWatched = ({ trip, tripType }: FilmedPage): boolean =>
  tripType !== 'user_trip' && !!trip?.watch_over_me_share_token;

/** Lets the trip of a page fly by, or the day that the page is about. `isWhole` begins with no day. */
export function playFilm(page: FilmedPage, { isWhole = false } = {}): void {
  const { trip, tripType: type, day } = page;
  if (!trip) return;
  const { id, user_id: userId, share_token, watch_over_me_share_token: watchToken } = trip;
  const isWatchOverMe = isWatched(page);
  const shareToken = isWatchOverMe ? watchToken : share_token;
  openFilm(
    { id, type, userId, shareToken, isWatchOverMe },
    isWhole || isWatchOverMe ? null : day?.id,
  );
}
