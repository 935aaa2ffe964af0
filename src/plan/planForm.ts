import type { ImportAnswer, TripApiService } from '@/core/client/tripApiService';
import { failureOf } from '@/core/client/failure';
import { forgetAnonymousTrips } from '@/core/session/adoption';
import { clock } from '@/platform/clock/clock';
import { createStateStore } from '@/core/tools/createStateStore';
import type { Trip } from '@/records/trip';
import { plannedTripIdOf } from '@/trips/facts/tripKind';
import { isLongTrip } from '@/trips/facts/tripStructure';
import { whenPlanned } from '@/trips/open/tripStatus';

import type { StartPoint } from './kickoffLocation';
import { startImport } from './import/startImport';
import { NUVI_PLAN_SLOW_MS } from './nuvi/activity';
import { importFailureOf, type PlannerFailure, plannerFailureOf } from './plannerFailure';

export interface PlanFormState {
  query: string;
  focusTags: readonly string[];
  planning: boolean;
  /** Towns that the plan will name no places in. */
  withoutGuide: readonly string[];
  /** Planning takes longer than usual. */
  slow: boolean;
  failure: PlannerFailure | null;
}

interface Parts {
  api: Pick<TripApiService, 'createTrip'>;
  locate: () => Promise<StartPoint | null>;
  /** The backend has taken a request: from now on its trip must not get lost. */
  onTaken: (trip: Trip) => void;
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
export function createPlanForm({ api, locate, onTaken, onTrip }: Parts) {
  const store = createStateStore<PlanFormState>(
    { query: '', focusTags: [], planning: false, withoutGuide: [], slow: false, failure: null },
    { name: 'planForm' },
  );
  /** Without those that the backend has read out of the last request. */
  let chosenTags: readonly string[] = [];
  let brought = '';
  /** Another one when the traveller leaves: nobody is shown what was still on its way then. */
  let visit = {};
  const stays = () => {
    const mine = visit;
    return () => mine === visit;
  };

  async function follow(begun: Trip, isHere: () => boolean): Promise<null> {
    const id = plannedTripIdOf(begun);
    const status = await whenPlanned(id).catch((error: unknown) => {
      // No trip will come of it that an account could take over.
      if (failureOf(error).kind === 'refused') void forgetAnonymousTrips([id]);
      throw error;
    });
    const { user_trip_preference: copy, trip_data: trip } = status;
    if (isHere()) onTrip(copy ?? trip ?? { ...begun, ...status, id });
    return null;
  }

  async function planTrip(isHere: () => boolean): Promise<PlannerFailure | null> {
    const { query, focusTags } = store.getState();
    const start = await locate().catch(() => null);
    if (!isHere()) return null;
    const trip = await api.createTrip({
      query,
      focus_tags: [...focusTags],
      lat: start?.latitude,
      lng: start?.longitude,
    });
    if (!isHere()) return null;
    if (Array.isArray(trip.focus_tags)) store.setState({ focusTags: trip.focus_tags });
    if (trip.state === 'plan_failed') return { kind: 'unknown' };
    store.setState({ withoutGuide: trip.places_without_guide ?? [] });
    onTaken({ ...trip, name: trip.name || query.trim() });
    if (trip.state === 'planned') {
      onTrip(trip);
      return null;
    }
    if (isLongTrip(trip)) onTrip(trip);
    return follow(trip, isHere);
  }

  async function run(
    work: (isHere: () => boolean) => Promise<PlannerFailure | null>,
    failureOf: (error: unknown) => PlannerFailure,
  ): Promise<void> {
    const isHere = stays();
    store.setState({ planning: true, withoutGuide: [], slow: false, failure: null });
    const noLongerSlow = clock.after(NUVI_PLAN_SLOW_MS, () => {
      if (isHere()) store.setState({ slow: true });
    });
    const failure = await work(isHere).catch(failureOf);
    noLongerSlow();
    if (isHere()) store.setState({ planning: false, slow: false, failure });
  }

  /** Another trip: the last one's failure and what was read out of it are gone. */
  const startOver = (query: string) =>
    store.setState({ query, focusTags: chosenTags, failure: null });

  return {
    store,
    /** What was read out of the last request may no longer stand in the text. */
    setQuery(query: string): void {
      const { failure } = store.getState();
      const isMended = failure?.kind === 'no_destination' && !!query.trim();
      store.setState({ query, focusTags: chosenTags, failure: isMended ? null : failure });
    },
    setFocusTags(focusTags: readonly string[]): void {
      chosenTags = focusTags;
      store.setState({ focusTags });
    },
    startOver,
    /** A request that another screen brings along. It comes once: what is made of it stays. */
    bring(query: string): void {
      if (query !== brought) startOver(query);
      brought = query;
    },
    /** Whoever asked has left. The backend plans on; nothing of it is shown any more. */
    abandon(): void {
      visit = {};
      store.setState({ planning: false, slow: false, failure: null });
    },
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
      const isHere = stays();
      const trip: Trip = { id: await startImport(begin), type: 'trip' };
      if (!isHere()) return;
      onTaken(trip);
      void run(() => follow(trip, isHere), importFailureOf);
    },
  };
}
