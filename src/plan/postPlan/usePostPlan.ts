import { useEffect, useState, useSyncExternalStore } from 'react';

import { tripApi } from '@/core/client/tripApi';
import { useAuth } from '@/core/session/useAuth';
import type { PostPlanRun, Trip } from '@/records/trip';
import { isOwnTrip, plannedTripIdOf } from '@/trips/facts/tripKind';

import { createPostPlanFollower, type PostPlanState } from './postPlanFollower';
import { seenRuns } from './seenRuns';

export type { DayUpdate } from './postPlanFollower';

export interface PostPlan extends PostPlanState {
  /** Edits of the trip are to be refused. */
  locked: boolean;
  toggleList: () => void;
  expand: () => void;
  dismiss: () => void;
}

interface Options {
  trip: Trip | null | undefined;
  /** Loads the screen's trip (and its day) again, without a loading view. */
  reload: () => Promise<unknown>;
  /** The screen shows its trip from the offline copy. */
  offline?: boolean;
}

/** Only a trip that this traveller may change is polished for them. */
const applies = (trip: Trip, userId: number | undefined): boolean =>
  !trip.is_watch_over_me && (trip.type === 'trip' || isOwnTrip(trip, userId));

async function askForRun(trip: Trip, reload: Options['reload']): Promise<PostPlanRun | null> {
  const tripId = plannedTripIdOf(trip);
  const userTripPreferenceId = trip.type === 'user_trip' ? trip.id : null;
  const status = await tripApi.getTripStatus(tripId, { userTripPreferenceId });
  // The traveller's copy follows another planned trip by now, so the shown record is out of date.
  if (userTripPreferenceId && status.copy_trip_id && Number(status.copy_trip_id) !== tripId)
    await reload();
  return status.post_plan ?? null;
}

/** Follows the checks that the assistant makes after planning, for one trip screen. */
export function usePostPlan({ trip, reload, offline = false }: Options): PostPlan {
  const userId = useAuth().user?.id;
  const [follower] = useState(() => createPostPlanFollower(seenRuns));
  const state = useSyncExternalStore(follower.store.subscribe, follower.store.getState);
  const enabled = !!trip && !offline && applies(trip, userId) && plannedTripIdOf(trip) > 0;
  const run = trip?.post_plan;

  useEffect(() => {
    follower.connect({
      ask: async () => (trip ? askForRun(trip, reload) : null),
      reload,
    });
  });
  useEffect(() => {
    if (enabled) return follower.start();
  }, [follower, enabled]);
  useEffect(() => {
    if (enabled) void follower.takeRecord(run);
  }, [follower, enabled, run]);

  const { toggleList, expand, dismiss } = follower;
  return { ...state, locked: state.running, toggleList, expand, dismiss };
}
