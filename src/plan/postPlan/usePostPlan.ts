import { useEffect, useState } from 'react';

import { useAuth } from '@/core/session/useAuth';
import { useStore } from '@/core/tools/useStore';
import type { PostPlanRun, Trip, TripPlanStatus } from '@/records/trip';
import { isOwnTrip, plannedTripIdOf } from '@/trips/facts/tripKind';
import { askTripStatus } from '@/trips/open/tripStatus';
import { useTripStatus } from '@/trips/open/useTripStatus';

import { createPostPlanFollower } from './postPlanFollower';
import type { PostPlanState } from './postPlanState';
import { seenRuns } from './seenRuns';

const PACE_MS = 3000;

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

const questionOf = (trip: Trip) => ({
  tripId: plannedTripIdOf(trip),
  copyId: trip.type === 'user_trip' ? trip.id : null,
});

/** Follows the checks that the assistant makes after planning, for one trip screen. */
export function usePostPlan({ trip, reload, offline = false }: Options): PostPlan {
  const userId = useAuth().user?.id;
  const [follower] = useState(() => createPostPlanFollower(seenRuns));
  const state = useStore(follower.store);
  const question = trip && !offline && applies(trip, userId) ? questionOf(trip) : null;
  const enabled = !!question && question.tripId > 0;
  const run = trip?.post_plan;

  async function runOf({ copy_trip_id, post_plan }: TripPlanStatus): Promise<PostPlanRun | null> {
    // The traveller's copy follows another planned trip by now, so the shown record is out of date.
    if (question?.copyId && copy_trip_id && Number(copy_trip_id) !== question.tripId)
      await reload().catch(() => undefined);
    return post_plan ?? null;
  }

  useEffect(() => {
    follower.connect({
      ask: async () => (question ? runOf(await askTripStatus(question)) : null),
      reload,
    });
  });
  useEffect(() => {
    if (enabled) return follower.start();
  }, [follower, enabled]);
  useEffect(() => {
    if (enabled) void follower.takeRecord(run);
  }, [follower, enabled, run]);

  useTripStatus(state.running ? question : null, {
    pace: PACE_MS,
    onStatus: (status) => void runOf(status).then(follower.takeStatus),
  });

  const { toggleList, expand, dismiss } = follower;
  return { ...state, locked: state.running, toggleList, expand, dismiss };
}
