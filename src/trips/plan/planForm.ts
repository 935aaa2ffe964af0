import type { ImportAnswer, TripApiService } from '@/core/client/tripApiService';
import { clock } from '@/core/tools/clock';
import { createStateStore } from '@/core/tools/createStateStore';
import type { Trip } from '@/records/trip';
import { plannedTripIdOf } from '@/trips/store/tripKind';
import { isLongTrip } from '@/trips/store/tripStructure';

import type { StartPoint } from './kickoffLocation';
import { NUVI_PLAN_SLOW_MS } from './nuvi/activity';
import { importFailureOf, type PlannerFailure, plannerFailureOf } from './plannerFailure';

const POLL_MS = 5000;

export interface PlanFormState {
  query: string;
  focusTags: readonly string[];
  planning: boolean;
  /** Planning takes longer than usual. */
  slow: boolean;
  failure: PlannerFailure | null;
}

interface Parts {
  api: Pick<TripApiService, 'createTrip' | 'pollTripStatus'>;
  locate: () => Promise<StartPoint | null>;
  /**
   * Gets every trip that is ready to be opened. A long one comes twice: while it is still being
   * written, and when it is planned.
   */
  onTrip: (trip: Trip) => void;
}

/**
 * The request that a traveller is writing, and its planning. What was written outlives every end, so
 * that another try needs one press; the planning goes on when the screen is left.
 */
export function createPlanForm({ api, locate, onTrip }: Parts) {
  const store = createStateStore<PlanFormState>(
    { query: '', focusTags: [], planning: false, slow: false, failure: null },
    { name: 'planForm' },
  );
  /** Without those that the backend has read out of the last request. */
  let chosenTags: readonly string[] = [];

  async function follow(begun: Trip): Promise<Trip> {
    const id = plannedTripIdOf(begun);
    const status = await api.pollTripStatus(id, { interval: POLL_MS });
    const { user_trip_preference: copy, trip_data: trip } = status;
    return copy ?? trip ?? { ...begun, ...status, id };
  }

  async function planTrip(): Promise<PlannerFailure | null> {
    const { query, focusTags } = store.getState();
    const start = await locate().catch(() => null);
    const trip = await api.createTrip({
      query,
      focus_tags: [...focusTags],
      lat: start?.latitude,
      lng: start?.longitude,
    });
    if (Array.isArray(trip.focus_tags)) store.setState({ focusTags: trip.focus_tags });
    if (trip.state === 'plan_failed') return { kind: 'unknown' };
    if (trip.state === 'planned') {
      onTrip(trip);
      return null;
    }
    if (isLongTrip(trip)) onTrip(trip);
    onTrip(await follow(trip));
    return null;
  }

  async function run(
    work: () => Promise<PlannerFailure | null>,
    failureOf: (error: unknown) => PlannerFailure,
  ): Promise<void> {
    store.setState({ planning: true, slow: false, failure: null });
    const noLongerSlow = clock.after(NUVI_PLAN_SLOW_MS, () => store.setState({ slow: true }));
    const failure = await work().catch(failureOf);
    noLongerSlow();
    store.setState({ planning: false, slow: false, failure });
  }

  return {
    store,
    setQuery: (query: string) => store.setState({ query }),
    setFocusTags(focusTags: readonly string[]): void {
      chosenTags = focusTags;
      store.setState({ focusTags });
    },
    /** Another trip: the last one's failure and what was read out of it are gone. */
    startOver: (query: string) => store.setState({ query, focusTags: chosenTags, failure: null }),
    /** A second press while a trip is being planned does nothing. */
    async submit(): Promise<void> {
      const { query, planning } = store.getState();
      if (planning) return;
      if (query.trim()) await run(planTrip, plannerFailureOf);
      else store.setState({ failure: { kind: 'no_destination' } });
    },
    /**
     * Plans what a traveller has from elsewhere. Fails when `begin` does; what goes wrong later is
     * the form's own failure.
     */
    async importTrip(begin: () => Promise<ImportAnswer>): Promise<void> {
      const { trip_id, trip } = (await begin()) as ImportAnswer & { trip?: ImportAnswer };
      const id = trip_id ?? trip?.trip_id;
      if (!id) throw new Error('No trip ID returned from import');
      void run(async () => {
        onTrip(await follow({ id, type: 'trip' }));
        return null;
      }, importFailureOf);
    },
  };
}

export type PlanForm = ReturnType<typeof createPlanForm>;
