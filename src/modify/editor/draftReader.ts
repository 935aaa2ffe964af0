import { series } from '@/core/tools/series';
import { clock } from '@/platform/clock/clock';
import type { DraftEditData, TripDraft } from '@/records/draft';

import { resolveDraftDays } from '../draft/draftDays';
import { isDraftBusy } from '../draft/modifyMode';
import { planOf } from '../draft/sinceShown';
import type { DraftedTrip, UserTripDraftsApi } from '../draft/userTripDraftsApi';
import { assistantRun } from './assistantRun';
import type { DayCards } from './dayCards';
import type { EditorStore } from './editorState';
import { PlanChanged } from './planChanged';
import type { DraftRequest } from './request';

const REWRITING_MS = 3000;
const REWRITING_LOOKS = 40;
const ignore = () => undefined;

/** Why a wish was refused may stand in the status of its run alone. */
const withRefusal = (draft: TripDraft, followed: TripDraft | null): TripDraft =>
  draft?.status === 'rejected' && followed?.status === 'rejected' && !draft.rejection_reason
    ? { ...draft, rejection_reason: followed.rejection_reason }
    : draft;

interface Parts {
  trip: DraftedTrip;
  api: UserTripDraftsApi;
  store: EditorStore;
  cards: DayCards;
  request: DraftRequest;
}

/** Shows the draft as the backend has it, for as long as the screen is open. */
export function draftReader({ trip, api, store, cards, request }: Parts) {
  const inOrder = series();
  let isOpen = false;
  let stopRewriting: () => void = ignore;
  let looks = 0;

  const run = assistantRun({
    store,
    api,
    cards,
    request,
    onOver: () =>
      void inOrder(() =>
        read().catch(async (error) => {
          store.setState({ behind: true, problem: { of: 'refresh', error } });
          await run.conclude();
        }),
      ),
  });

  /** Looks again while days are being rewritten. */
  function watchRewriting(): void {
    stopRewriting();
    const { draft, preference } = store.state;
    const isRewriting = resolveDraftDays(draft, preference).days.some(
      (day) => day.description_status === 'regenerating',
    );
    if (!isRewriting) looks = 0;
    else if (isOpen && looks++ < REWRITING_LOOKS)
      stopRewriting = clock.after(REWRITING_MS, () => {
        if (!run.isFollowed()) void inOrder(read).catch(watchRewriting);
      });
  }

  function show(found: Partial<DraftEditData>): void {
    const isFirst = !store.state.preference;
    store.setState({ ...found, behind: false });
    if (isFirst) cards.begin(store.state);
    watchRewriting();
  }

  function follow(): void {
    store.setState({ following: true });
    if (isOpen) run.follow();
  }

  /** Only to be called in order. */
  async function read(): Promise<void> {
    const { preference, draft: found } = await api.getEditData(trip);
    const draft = withRefusal(found, store.state.draft);
    show({ preference, draft });
    const sent = await request.settle(draft);
    if (isDraftBusy(draft)) follow();
    else if (store.state.following || sent) await run.conclude();
  }

  /**
   * For what is done with the whole plan: the backend takes the one that it has, and nobody saves or
   * drops what another phone has changed before having seen it.
   */
  async function readSamePlan(shown: TripDraft): Promise<void> {
    await read();
    if (planOf(store.state.draft!) !== planOf(shown)) throw new PlanChanged('modify.plan_changed');
  }

  return {
    /** Runs what reads or changes the draft one after another. */
    inOrder,
    read,
    readSamePlan,
    show,
    follow,

    async refresh(): Promise<void> {
      const of = store.state.preference ? 'refresh' : 'load';
      store.setState({ problem: null, loading: !store.state.preference });
      await inOrder(read).catch((error) =>
        store.setState({ behind: true, problem: { of, error } }),
      );
      store.setState({ loading: false });
    },

    open(): void {
      isOpen = true;
    },
    close(): void {
      isOpen = false;
      run.leave();
      stopRewriting();
    },
  };
}
export type DraftReader = ReturnType<typeof draftReader>;
