import { useState } from 'react';

import type { DayItinerary, Trip } from '@/records/trip';
import { useAuth } from '@/core/session/useAuth';
import { clock } from '@/platform/clock';
import { pushOnce } from '@/core/ui/pushOnce';
import { buildDayNavigationUrl } from '@/trips/facts/dayNavigation';
import { isOwnTrip } from '@/trips/facts/tripKind';
import { isLongTrip, selectInitialSection } from '@/trips/facts/tripStructure';

import type { Overview } from './overview.types';
import { useSingleDayOpening } from './singleDayOpening';
import type { TripAddress } from '@/records/tripAddress';
import { useTrip } from './useTrip';

type Options = Pick<Overview, 'isWide' | 'isUnderBar'> & {
  onTripLoaded?: (trip: Trip) => void;
  onDayPress?: Overview['openDay'];
};

/** Everything that the blocks of a trip's page know and can do; no overview until there is a trip. */
export function useOverview(
  address: TripAddress,
  { onTripLoaded, onDayPress, ...layout }: Options,
) {
  const { trip, loading, problem, offline, postPlan, reload } = useTrip(address, onTripLoaded);
  const { user } = useAuth();
  const [plannedRoute, setPlannedRoute] = useState(false);

  function openDay(day: DayItinerary, stopIndex?: number): void {
    if (!day.id) return;
    if (onDayPress) return onDayPress(day, stopIndex);
    const link = {
      tripId: address.id ?? trip?.id,
      tripType: address.type,
      userId: trip?.user_id,
      shareToken: address.shareToken ?? trip?.share_token,
      stopIndex,
    };
    pushOnce(buildDayNavigationUrl(day.id, link) as '/day/[dayId]');
  }

  const isWatching = !!trip?.is_watch_over_me && !plannedRoute;
  const overview: Overview | null = trip && {
    ...layout,
    trip: trip.is_watch_over_me && !isWatching ? { ...trip, is_watch_over_me: false } : trip,
    tripType: address.type,
    isOwner: isOwnTrip(trip, user?.id),
    isLong: isLongTrip(trip),
    isWriting: trip.state === 'planning' || trip.state === 'created',
    isWatching,
    offline,
    section: selectInitialSection(trip.trip_sections, trip.from_date, clock.today()),
    postPlan,
    openDay,
    reload,
    showPlannedRoute: () => setPlannedRoute(true),
  };
  useSingleDayOpening(overview, !!onDayPress);
  return { overview, loading, problem, reload };
}
