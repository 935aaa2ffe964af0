import { router, type useNavigationContainerRef } from 'expo-router';

import { session } from '@/core/session/session';
import { series } from '@/core/tools/series';
import type { Trip } from '@/records/trip';
import { recentTrips } from '@/trips/open/recentTrips';
import { plannedTripIdOf } from '@/trips/facts/tripKind';
import { isLongTrip } from '@/trips/facts/tripStructure';
import { tripPath } from '@/trips/facts/tripPath';

import { isOnTop } from './isOnTop';
import { rememberOwnerless } from './rememberOwnerless';

type Navigation = ReturnType<typeof useNavigationContainerRef>;

const canOpen = (trip: Trip): boolean =>
  trip.state === 'planned' ||
  (isLongTrip(trip) && (trip.state === 'planning' || trip.state === 'created'));

/**
 * Opens the trips of planning requests. A long trip opens while it is written and gives way to the
 * finished one, unless the traveller has gone on to another screen meanwhile.
 */
export function createTripOpener(navigation: Navigation) {
  const inOrder = series();
  const isSignedIn = () => !!session.store.getState().user;
  let opened: Pick<Trip, 'id' | 'type'> & { planned: number } = { id: 0, planned: 0 };
  /** A trip that nobody was signed in for belongs to nobody yet. */
  let ownerless = false;

  const remember = async (trip: Trip) => void (ownerless && (await rememberOwnerless(trip)));

  async function open(trip: Trip): Promise<void> {
    const planned = plannedTripIdOf(trip);
    await remember(trip);
    if (!canOpen(trip)) return;
    // Its screen then has something to show at once.
    if (trip.day_itineraries) recentTrips.keep(trip);
    const path = tripPath(trip);
    if (opened.planned !== planned) router.push(path);
    else if (path === tripPath(opened) || !isOnTop(navigation, tripPath(opened))) return;
    else router.replace(path);
    opened = { id: trip.id, type: trip.type, planned };
  }

  return {
    /** Who closes the app while the trip is planned finds it later. */
    remember: (trip: Trip) => void inOrder(() => remember(trip)),
    open: (trip: Trip) => void inOrder(() => open(trip)),
    /** A new request opens its trip even when it is the same one. */
    begin(): void {
      opened = { id: 0, planned: 0 };
      ownerless = !isSignedIn();
    },
  };
}
