/*
 * Joins the loaded trip, what all trip pages share and what the clock says into one page object,
 * which is null until there is a trip. The hooks called at the end take that object, or null, and
 * act on it unasked: they may open a single day, fetch the assistant, or open the check-in or the
 * film. The one state kept in this hook is whether the planned route was asked for, and it decides
 * with the trip's signs what a watched trip shows.
 */
import { useState } from 'react';

import { pushOnce } from '@/core/ui/pushOnce';
import { useNow } from '@/core/ui/useNow';
import { clock } from '@/platform/clock/clock';
import type { Trip } from '@/records/trip';
import type { TripAddress } from '@/records/tripAddress';
import { useIsCallOpen } from '@/safety/watch/openCalls';
import { getMapRouteForTrip } from '@/trips/facts/tripRoute';
import { isLongTrip, selectInitialSection } from '@/trips/facts/tripStructure';
import { dateOnTrip } from '@/trips/timing/daysNear';
import { tripDayNow } from '@/trips/timing/tripDayNow';

import type { PageFrameState } from '../frame/usePageFrame';
import { useTripPage } from '../frame/useTripPage';
import type { Overview } from './overview.types';
import { useSingleDayOpening } from './singleDayOpening';
import { useAskedCheckIn } from './useAskedCheckIn';
import { useAskedFilm } from './useAskedFilm';
import { useAssistantForTrip } from './useAssistantForTrip';
import { useTownDetails } from './useTownDetails';
import { useTrip } from './useTrip';

/**
 * Hooks have to run on every render, so useIsCallOpen gets this when there is no trip or the
 * visitor doesn't own it.
 */
const NO_TRIP: Trip = { id: 0 };

interface Options {
  onTripLoaded?: (trip: Trip) => void;
  onDayPress?: Overview['openDay'];
}

/** Everything that the blocks of a trip's page know and can do; no page until there is a trip. */
export function useOverview(
  address: TripAddress,
  frame: PageFrameState,
  { onTripLoaded, onDayPress }: Options,
) {
  const state = useTrip(address, onTripLoaded);
  const common = useTripPage(address, state, frame, { go: pushOnce, onDayPress });
  const townDetails = useTownDetails(address, state);
  const [plannedRoute, setPlannedRoute] = useState(false);

  const { trip } = state;
  // The date at the trip's place, which may differ from the phone's. It is an empty string until
  // there is a trip.
  const dateThere = useNow(() => (trip ? dateOnTrip(trip, clock.today(), townDetails) : ''));
  const dayNow = useNow(() => trip && tripDayNow(trip));
  const isCallOpen = useIsCallOpen(trip && common.isOwner ? trip : NO_TRIP);
  // Where somebody was heard of counts more than where they meant to be.
  const showsPlan = plannedRoute && !getMapRouteForTrip(trip).length;
  // Once the trip has a route of signs, this turns true again by itself, though plannedRoute stays
  // set.
  const isWatching = !!trip?.is_watch_over_me && !showsPlan;
  // While the plan is shown, the page carries a copy of the trip with its watch flag off, so that
  // blocks that read the flag agree with isWatching. The trip in the returned state keeps the flag
  // as it was loaded.
  const page: Overview | null = trip && {
    ...common,
    trip: trip.is_watch_over_me && !isWatching ? { ...trip, is_watch_over_me: false } : trip,
    isLong: isLongTrip(trip),
    isWriting: trip.state === 'planning' || trip.state === 'created',
    isWatching,
    dateThere,
    dayNow,
    isCallOpen,
    section: selectInitialSection(trip.trip_sections, trip.from_date, dateThere),
    isUnderBar: frame.isUnderBar,
    showPlannedRoute: () => setPlannedRoute(true),
  };
  // Before the film, which takes the mark away by which a single day knows that it stays closed.
  useSingleDayOpening(page, !!onDayPress);
  useAssistantForTrip(page);
  useAskedCheckIn(page);
  useAskedFilm(page);
  return { ...state, page };
}
