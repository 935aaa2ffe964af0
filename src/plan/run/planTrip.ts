import { isRefusal } from '@/core/outbox/sendingRules';
import {
  adoptPendingAnonymousTrips,
  forgetAnonymousTrips,
  rememberAnonymousTrip,
} from '@/core/session/adoption';
import { session } from '@/core/session/session';
import type { Trip } from '@/records/trip';
import { plannedTripIdOf } from '@/trips/facts/tripKind';
import { tripPath } from '@/trips/facts/tripPath';
import { isLongTrip } from '@/trips/facts/tripStructure';
import { tellNewTrip } from '@/trips/open/newTrips';
import { recentTrips } from '@/trips/open/recentTrips';
import { whenPlanned } from '@/trips/open/tripStatus';

import { tripsInPlanning } from './tripsInPlanning';

/** A trip that can be opened. */
export interface ReadyTrip {
  trip: Trip;
  path: string;
  /** Where it was while it was being written. */
  from: string | null;
  isPlanned: boolean;
}

export interface PlanListener {
  /** The backend has taken the request: from now on its trip can't get lost. */
  onTaken?: (trip: Trip) => void;
  /** A long trip comes twice: while it is being written, and when it is planned. */
  onReady: (ready: ReadyTrip) => void;
  /** There will be no trip, or nothing is heard of it for some time. */
  onFailed: (error: unknown) => void;
}

/** Another one when the traveller leaves: nobody is told what was still on its way then. */
let visit = {};
const leave = () => void (visit = {});
session.onEnding({ send: leave, clear: leave });

/** A trip that nobody was signed in for comes along into the next account. */
async function rememberOwnerless(trip: Trip, name: string | null): Promise<void> {
  if (trip.type === 'user_trip') return;
  await rememberAnonymousTrip(plannedTripIdOf(trip), name);
  // Signed in while it was planned.
  if (session.store.getState().user) void adoptPendingAnonymousTrips({ quietly: true });
}

/**
 * Takes a trip from the request to the finished plan, whichever screen asks for it. Ends when the
 * backend has taken the request, and fails when it doesn't; the listener is told the rest.
 * `called`: what the trip is called until it has a name.
 */
export async function planTrip(
  ask: () => Promise<Trip>,
  { onTaken, onReady, onFailed }: PlanListener,
  called?: string | null,
): Promise<void> {
  const mine = visit;
  const isHere = () => mine === visit;
  const isOwnerless = !session.store.getState().user;
  let from: string | null = null;

  async function show(trip: Trip, isPlanned: boolean): Promise<void> {
    if (isOwnerless) await rememberOwnerless(trip, trip.name ?? null);
    if (!isHere()) return;
    // Its screen then has something to show at once.
    if (trip.day_itineraries) recentTrips.keep(trip);
    const path = tripPath(trip);
    onReady({ trip, path, from, isPlanned });
    from = path;
  }

  async function follow(begun: Trip): Promise<void> {
    const id = plannedTripIdOf(begun);
    try {
      const status = await whenPlanned(id);
      const { user_trip_preference: copy, trip_data: trip } = status;
      await show(copy ?? trip ?? { ...begun, ...status, id }, true);
    } catch (error) {
      // No trip will come of it that an account could take over.
      if (isRefusal(error)) void forgetAnonymousTrips([id]);
      if (isHere()) onFailed(error);
    }
  }

  const trip = await ask().catch((error) => {
    if (isHere()) throw error;
  });
  if (!trip || !isHere()) return;
  if (trip.state === 'plan_failed') throw new Error('Trip planning failed');
  onTaken?.(trip);
  if (trip.state === 'planned') {
    tellNewTrip();
    return show(trip, true);
  }
  const name = trip.name || called?.trim() || null;
  tripsInPlanning.follow({ id: plannedTripIdOf(trip), name });
  // Who closes the app while the trip is planned finds it later.
  if (isOwnerless) await rememberOwnerless(trip, name);
  if (isLongTrip(trip)) await show(trip, false);
  void follow(trip);
}
