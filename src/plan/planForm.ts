import type { ImportAnswer } from '@/core/client/tripApiService';
import { isRefusal } from '@/core/outbox/sendingRules';
import { createStateStore } from '@/core/tools/createStateStore';
import { clock } from '@/platform/clock/clock';
import type { Trip } from '@/records/trip';

import { NUVI_PLAN_SLOW_MS } from './nuvi/activity';
import { importFailureOf, type PlannerFailure, plannerFailureOf } from './plannerFailure';
import { type PlanListener, planTrip } from './run/planTrip';
import { findTrip, importTrip, requestTrip } from './run/requests';

interface PlanFormState {
  query: string;
  /** A request that another screen has brought while the traveller was writing their own. */
  offered: string | null;
  focusTags: readonly string[];
  planning: boolean;
  /** Towns that the plan will name no places in. */
  withoutGuide: readonly string[];
  /** Planning takes longer than usual. */
  slow: boolean;
  failure: PlannerFailure | null;
}

/** What the traveller has written and no trip is planned from. */
export interface WrittenRequest {
  query: string;
  focusTags: readonly string[];
}

const EMPTY: PlanFormState = {
  query: '',
  offered: null,
  focusTags: [],
  planning: false,
  withoutGuide: [],
  slow: false,
  failure: null,
};

/**
 * The request that a traveller is writing, and its planning. What was written outlives every end, so
 * that another try needs one press; the planning goes on when the screen is left.
 */
export function createPlanForm(
  onReady: PlanListener['onReady'],
  /** Keeps it for the next start of the app. */
  keep: (written: WrittenRequest | null) => void = () => undefined,
) {
  const store = createStateStore(EMPTY, { name: 'planForm' });
  /** Without those that the backend has read out of the last request. */
  let chosenTags: readonly string[] = [];
  let brought: { query: string; focusTags?: readonly string[] } = { query: '' };
  /** Chosen before a request with tags of its own took their place. */
  let tagsBefore: readonly string[] | null = null;
  /** What stands in the field is the traveller's own, and no trip yet. */
  let isWriting = false;
  let cancelSlow = () => {};
  /** The backend writes this trip, or has written it, while the phone was out of reach. */
  let lost: { trip: Trip; asked: string } | null = null;

  const keepWritten = (): void =>
    keep(isWriting ? { query: store.getState().query, focusTags: chosenTags } : null);

  function endWriting(): void {
    if (isWriting) keep(null);
    isWriting = false;
  }

  function begin(): void {
    store.setState({ planning: true, withoutGuide: [], slow: false, failure: null });
    cancelSlow = clock.after(NUVI_PLAN_SLOW_MS, () => store.setState({ slow: true }));
  }

  function end(failure: PlannerFailure | null): void {
    cancelSlow();
    store.setState({ planning: false, slow: false, failure });
  }

  const listen = (asShown: (error: unknown) => PlannerFailure, isRequest = false) => ({
    onReady(ready: Parameters<typeof onReady>[0]): void {
      onReady(ready);
      if (!ready.isPlanned) return;
      lost = null;
      if (isRequest) endWriting();
      end(null);
    },
    onFailed(error: unknown): void {
      end(asShown(error));
      // No trip comes of it: it is the traveller's own again.
      if (isRequest && isRefusal(error)) keepWritten();
    },
  });

  /** Another trip: the last one's failure and what was read out of it are gone. */
  function startOver(query: string): void {
    endWriting();
    chosenTags = tagsBefore ?? chosenTags;
    tagsBefore = null;
    if (query === brought.query && brought.focusTags) {
      tagsBefore = chosenTags;
      chosenTags = brought.focusTags;
    }
    const { offered } = store.getState();
    const left = offered === query ? null : offered;
    store.setState({ query, offered: left, focusTags: chosenTags, failure: null });
  }

  /** Whoever asked has left. The backend plans on; nothing of it is shown any more. */
  function abandon(): void {
    lost = null;
    end(null);
  }

  return {
    store,
    /** What was read out of the last request may no longer stand in the text. */
    setQuery(query: string): void {
      const { failure } = store.getState();
      isWriting = !!query.trim();
      const isMended = failure?.kind === 'no_destination' && isWriting;
      store.setState({ query, focusTags: chosenTags, failure: isMended ? null : failure });
      keepWritten();
    },
    setFocusTags(focusTags: readonly string[]): void {
      chosenTags = focusTags;
      store.setState({ focusTags });
      if (isWriting) keepWritten();
    },
    startOver,
    /** What was written before the app ended. A request that was brought meanwhile stays. */
    goOnWriting({ query, focusTags }: WrittenRequest): void {
      if (isWriting) return;
      if (store.getState().query) return store.setState({ offered: query });
      isWriting = true;
      chosenTags = focusTags;
      store.setState({ query, focusTags });
    },
    /** A request that another screen brings along, with its tags as an address has them. */
    bring(query: string, tags?: string): void {
      brought = { query, focusTags: tags?.split(',').filter(Boolean) };
      if (isWriting) store.setState({ offered: query });
      else startOver(query);
    },
    abandon,
    /** Whoever comes next finds an empty form. */
    forget(): void {
      abandon();
      endWriting();
      chosenTags = [];
      tagsBefore = null;
      store.replaceState(EMPTY);
    },
    /** A second press while a trip is being planned does nothing. */
    async submit(): Promise<void> {
      const { query, focusTags, planning } = store.getState();
      if (planning) return;
      if (!query.trim()) return store.setState({ failure: { kind: 'no_destination' } });
      begin();
      const steps = listen(plannerFailureOf, true);
      const asked = JSON.stringify([query, chosenTags]);
      const onTaken: PlanListener['onTaken'] = (trip) => {
        const { focus_tags: read, places_without_guide: withoutGuide } = trip;
        lost = { trip, asked };
        // The next start of the app finds the trip, and doesn't offer to plan it again.
        if (isWriting) keep(null);
        store.setState({ withoutGuide: withoutGuide ?? [] });
        if (Array.isArray(read)) store.setState({ focusTags: read });
      };
      const before = lost?.asked === asked ? lost.trip : null;
      const ask = async () =>
        (before && (await findTrip(before))) ?? requestTrip({ query, focusTags });
      await planTrip(ask, { ...steps, onTaken }, query).catch(steps.onFailed);
    },
    /**
     * Plans what a traveller has from elsewhere. Fails when that can't begin; what goes wrong later
     * is the form's own failure.
     */
    importTrip: (start: () => Promise<ImportAnswer>): Promise<void> =>
      planTrip(() => importTrip(start), { ...listen(importFailureOf), onTaken: begin }),
  };
}
