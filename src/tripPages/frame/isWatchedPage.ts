import type { TripPage } from './tripPage.types';

/** Whether the trip came through the link of somebody who is watched over, also where its plan is shown. */
export const isWatchedPage = ({ trip, tripType }: Pick<TripPage, 'trip' | 'tripType'>): boolean =>
  tripType !== 'user_trip' && !!trip?.watch_over_me_share_token;
