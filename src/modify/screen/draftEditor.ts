import { failureOf, isPassing } from '@/core/client/failure';
import { createStateStore } from '@/core/tools/createStateStore';
import { series } from '@/core/tools/series';
import { clock } from '@/platform/clock/clock';
import { network } from '@/platform/network/network';
import type { DraftEditData, NewDraftStop, TripDraft } from '@/records/draft';
import type { UserTrip } from '@/records/trip';

import { resolveDraftDays } from '../draft/draftDays';
import { hasNuviReport, isDraftFinishing, isFinishingAbandoned } from '../draft/finishing';
import { hasUnsavedDraft, isDraftBusy } from '../draft/modifyMode';
import type { DraftedTrip, UserTripDraftsApi } from '../draft/userTripDraftsApi';
import type { DayCards } from './dayCards';
import { followRun } from './followRun';
import { requestOf } from './request';

const REWRITING_MS = 3000;
const REWRITING_LOOKS = 40;
const REGENERATING_MS = 3000;
const LOCK_HOLD_MS = 15_000;
const LOCKED = 423;

/** What the traveller has the backend do. */
export type Doing = 'send' | 'save' | 'reset' | 'add' | 'delete' | 'reorder' | 'sea';

export interface DraftEditorState {
  preference: UserTrip | null;
  draft: TripDraft | null;
  loading: boolean;
  doing: Doing | null;
  /** The assistant works on a request. */
  following: boolean;
  /** The backend may hold another draft than the one that is shown: it is read before anything is sent. */
  behind: boolean;
  problem: { of: Doing | 'load' | 'refresh'; error: unknown } | null;
  /** A change was refused because the trip is being polished. */
  lockHeld: boolean;
  lastRun: 'done' | 'rejected' | null;
  /** Why the last request was declined, and its wishes as those of a new trip. */
  rejection: { reason: string | null; query: string } | null;
}

interface Parts {
  trip: DraftedTrip;
  api: UserTripDraftsApi;
  cards: DayCards;
  /** The draft is the trip now. */
  onSaved: () => void;
}

const BASICS = [
  'name',
  'from_date',
  'to_date',
  'no_of_adults',
  'no_of_kids',
  'focus_tags',
] as const satisfies (keyof UserTrip)[];

const ignore = () => undefined;

/**
 * Changes one trip through its draft on the backend, and follows the assistant's work on it. One
 * thing at a time is asked for, and whatever fails, the draft is read again.
 */
export function draftEditor({ trip, api, cards, onSaved }: Parts) {
  const store = createStateStore<DraftEditorState>(
    {
      preference: null,
      draft: null,
      loading: true,
      doing: null,
      following: false,
      behind: false,
      problem: null,
      lockHeld: false,
      lastRun: null,
      rejection: null,
    },
    { name: 'draftEditor' },
  );
  const request = requestOf(trip, api);
  const inOrder = series();
  let open = false;
  let polishing = false;
  let stopRun: (() => void) | null = null;
  let stopHold: () => void = ignore;
  let stopRewriting: () => void = ignore;
  let looks = 0;
  /** In this run, the days that are being written have been folded. */
  let folded = false;

  /** Looks again while days are being rewritten. */
  function watchRewriting(): void {
    stopRewriting();
    const { draft, preference } = store.state;
    const isRewriting = resolveDraftDays(draft, preference).days.some(
      (day) => day.description_status === 'regenerating',
    );
    if (!isRewriting) looks = 0;
    else if (open && looks++ < REWRITING_LOOKS)
      stopRewriting = clock.after(REWRITING_MS, () => {
        if (!stopRun) void inOrder(read).catch(watchRewriting);
      });
  }

  function show(found: Partial<DraftEditData>): void {
    const isFirst = !store.state.preference;
    store.setState({ ...found, behind: false });
    if (isFirst) {
      cards.begin(store.state);
      folded = isDraftFinishing(store.state.draft);
    }
    watchRewriting();
  }

  /** Only to be called in order. */
  async function read(): Promise<void> {
    const { preference, draft } = await api.getEditData(trip);
    show({ preference, draft });
    const sent = await request.settle(draft);
    if (isDraftBusy(draft)) follow();
    else if (store.state.following || sent) await conclude();
  }

  function follow(): void {
    store.setState({ following: true });
    if (stopRun || !open) return;
    const end = () => {
      stopRun = null;
    };
    stopRun = followRun({
      ask: () => api.getDraftStatus(store.state.draft!.id),
      draft: () => store.state.draft!,
      onProgress(draft) {
        store.setState({ draft });
        if (folded || !isDraftFinishing(draft)) return;
        folded = true;
        cards.foldWritten(store.state);
      },
      onOver() {
        end();
        void inOrder(async () => {
          await read().catch(async (error) => {
            store.setState({ behind: true, problem: { of: 'refresh', error } });
            await conclude();
          });
        });
      },
      onGiveUp() {
        end();
        store.setState({ following: false, behind: true, problem: { of: 'refresh', error: null } });
      },
    });
  }

  /** The run is over. Wishes that didn't come true go back into the tray. */
  async function conclude(): Promise<void> {
    stopRun?.();
    stopRun = null;
    const { draft, behind } = store.state;
    const isDone = draft?.status === 'updated' || isFinishingAbandoned(draft);
    const query = await request.end({ isDone });
    const isRejected = draft?.status === 'rejected';
    store.setState({
      following: false,
      lastRun: isDone ? 'done' : isRejected ? 'rejected' : null,
      rejection: isRejected ? { reason: draft.rejection_reason ?? null, query } : null,
    });
    if (isDone && !behind && !folded && !hasNuviReport(draft)) cards.reveal(store.state);
    folded = false;
  }

  async function refresh(): Promise<void> {
    const of = store.state.preference ? 'refresh' : 'load';
    store.setState({ problem: null, loading: !store.state.preference });
    await inOrder(read).catch((error) => store.setState({ behind: true, problem: { of, error } }));
    store.setState({ loading: false });
  }

  /** A lock outlives the polishing a little, so that the next change isn't refused as well. */
  function holdLock(): void {
    stopHold();
    if (store.state.lockHeld && !polishing)
      stopHold = clock.after(LOCK_HOLD_MS, () => store.setState({ lockHeld: false }));
  }

  const isFree = () => {
    const { draft, doing, following, behind, lockHeld } = store.state;
    return !doing && !following && !behind && !lockHeld && !polishing && !isDraftBusy(draft);
  };

  /**
   * Asks the backend for one change. When no answer comes it may have been made all the same:
   * `isMade` tells by the draft that is read then.
   */
  async function change(
    doing: Doing,
    ask: (draft: TripDraft) => Promise<void>,
    isMade = () => false,
  ): Promise<void> {
    const { draft } = store.state;
    if (!draft || !isFree()) throw new Error();
    store.setState({ doing, problem: null });
    try {
      await inOrder(() => ask(draft));
    } catch (error) {
      const failure = failureOf(error);
      const isRead = await inOrder(read).then(
        () => true,
        () => false,
      );
      if (isRead && isPassing(failure) && isMade()) return;
      // Another phone's request locks the draft as well, and is followed like one from here.
      if (failure.status === LOCKED && !isDraftBusy(store.state.draft)) {
        store.setState({ lockHeld: true });
        holdLock();
      }
      store.setState({ behind: !isRead, problem: { of: doing, error } });
      throw error;
    } finally {
      store.setState({ doing: null });
    }
  }

  /** Hand edits count days from 0, as they are shown, and the backend counts them from 1. */
  function edit(
    doing: Doing,
    position: number,
    ask: (draft: TripDraft['id'], day: { day_index: number }) => ReturnType<typeof api.addStop>,
  ): Promise<void> {
    const before = store.state.draft?.updated_at;
    return change(
      doing,
      async ({ id }) => {
        const answer = await ask(id, { day_index: position + 1 });
        if (answer?.draft) show({ draft: answer.draft });
        else await read();
      },
      () => store.state.draft?.updated_at !== before,
    );
  }

  /** What fails is told by `problem`. */
  const quietly = (work: Promise<void>): void => void work.catch(ignore);

  return {
    store,

    /** Answers what ends it, for as long as the screen is away. */
    start(): () => void {
      open = true;
      void refresh();
      const stopNetwork = network.onChange(({ connected }) => {
        if (connected && store.state.behind && !store.state.doing) void refresh();
      });
      return () => {
        open = false;
        stopNetwork();
        stopRun?.();
        stopRun = null;
        stopHold();
        stopRewriting();
      };
    },

    refresh,

    /** Whether the assistant is polishing the trip after planning, when nothing may be changed. */
    setPolishing(now: boolean): void {
      polishing = now;
      holdLock();
    },

    /** Takes over what was changed of the trip beside its days. */
    takeBasics(saved: Partial<UserTrip>): void {
      const { preference } = store.state;
      const changed = BASICS.filter((field) => field in saved).map((field) => [
        field,
        saved[field],
      ]);
      if (preference)
        store.setState({ preference: { ...preference, ...Object.fromEntries(changed) } });
    },

    /** Hands the wishes in the tray to the assistant. */
    send: (): void =>
      quietly(
        change(
          'send',
          async (draft) => {
            store.setState({ lastRun: null, rejection: null });
            if (!(await request.send(draft))) return;
            store.setState({ draft: { ...store.state.draft!, status: 'pending' } });
            follow();
          },
          // Its run may be over by the time the draft is read.
          () => request.hasArrived() || !!store.state.lastRun,
        ),
      ),

    /** Makes the draft the trip. */
    save(): void {
      const before = store.state.preference?.updated_at;
      const isMade = () => {
        const { draft, preference } = store.state;
        return preference?.updated_at !== before && !hasUnsavedDraft(draft, preference);
      };
      quietly(change('save', () => api.applyDraft(trip).then(ignore), isMade).then(onSaved));
    },

    /** Goes back to the trip as it is saved. */
    reset: (): void =>
      quietly(
        change('reset', async ({ id }) => {
          store.setState({ lastRun: null, rejection: null });
          const answer = await api.discardChanges(trip, id);
          if (answer?.draft) show({ draft: answer.draft });
          if (answer?.regenerating) await clock.wait(REGENERATING_MS);
          if (answer?.regenerating || !answer?.draft) await read();
        }),
      ),

    addStop: (position: number, stop: NewDraftStop, at?: number): Promise<void> =>
      edit('add', position, (draft, day) =>
        api.addStop(trip, draft, { ...day, stop, ...(at !== undefined && { position: at }) }),
      ),
    deleteStop: (position: number, stop_index: number): void =>
      quietly(
        edit('delete', position, (draft, day) =>
          api.deleteStop(trip, draft, { ...day, stop_index }),
        ),
      ),
    moveStop: (position: number, from_index: number, to_index: number): void =>
      quietly(
        edit('reorder', position, (draft, day) =>
          api.reorderStops(trip, draft, { ...day, from_index, to_index }),
        ),
      ),
    setDayAtSea: (position: number): void =>
      quietly(edit('sea', position, (draft, day) => api.setDayAtSea(trip, draft, day))),
  };
}
export type DraftEditor = ReturnType<typeof draftEditor>;
