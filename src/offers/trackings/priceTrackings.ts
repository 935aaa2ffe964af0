import { endPresses } from '@/core/client/onePress';
import { sameUser } from '@/core/session/sameUser';
import { session } from '@/core/session/session';
import { getCurrentLocale } from '@/core/texts/texts';
import { createStateStore } from '@/core/tools/createStateStore';
import { latest } from '@/core/tools/latest';
import { clock } from '@/platform/clock/clock';
import type { PriceTracking, TrackingTripContext } from '@/records/priceTracking';

import { putTracking, replaceAll, replaceOfTrip, trackingsOfTrip } from './mergeTrackings';
import { keptTrackings, type TrackingList } from './keptTrackings';
import * as calls from './trackingCalls';

interface PriceTrackingsState extends TrackingList {
  loading: boolean;
  /** Why the last load gave nothing new. What was there stays. */
  error: unknown;
  /** The ids of those that were stopped here. An older answer may still speak of them. */
  stopped: number[];
}

const NOTHING: PriceTrackingsState = {
  trackings: [],
  used: null,
  limit: null,
  tier: null,
  loading: false,
  error: null,
  heardAt: null,
  stopped: [],
};

const store = createStateStore<PriceTrackingsState>(NOTHING, { name: 'priceTrackings' });
const whose = () => {
  const { user } = session.store.getState();
  return [user?.id, user?.preferred_currency, getCurrentLocale()];
};
const loads = latest(whose);
/** How many of the traveller's own changes the backend has taken. */
let changes = 0;

session.onUserChanged(() => {
  loads.cancel();
  store.replaceState(NOTHING);
});

/** An answer from before a change would undo it on the screen, so it is asked for again. */
async function asOfNow<T>(ask: () => Promise<T>): Promise<T> {
  for (;;) {
    const before = changes;
    const answer = await ask();
    if (before === changes) return answer;
  }
}

/** Lays a change over what is there, unless somebody else uses the phone by now. */
async function take<T>(
  answer: Promise<T>,
  change: (state: PriceTrackingsState, answer: T) => Partial<PriceTrackingsState>,
): Promise<T> {
  const isSameUser = sameUser();
  const taken = await answer;
  if (isSameUser()) {
    store.setState(change(store.getState(), taken));
    // Only a whole list is worth keeping.
    if (store.getState().heardAt !== null) void keptTrackings.keep(store.getState());
  }
  return taken;
}

async function showKept(isCurrent: () => boolean): Promise<void> {
  const kept = await keptTrackings.find();
  const { trackings, heardAt } = store.getState();
  if (kept && isCurrent() && heardAt === null)
    store.setState({ ...kept, trackings: trackings.reduceRight(putTracking, kept.trackings) });
}

function without(id: number) {
  const { trackings, used, stopped } = store.getState();
  const gone = trackings.find((tracking) => tracking.id === id);
  return {
    trackings: trackings.filter((tracking) => tracking !== gone),
    used: used && gone && !gone.outdated ? used - 1 : used,
    stopped: [...stopped, id],
  };
}

/** The prices that a traveller has tracked, for every screen that shows some of them. */
export const priceTrackings = {
  store,

  async load(): Promise<void> {
    // Without an account there are none, and some backends refuse to list them.
    if (!session.store.getState().user) return store.setState({ heardAt: clock.now() });
    const isCurrent = loads.begin();
    store.setState({ loading: true });
    if (store.getState().heardAt === null) void showKept(isCurrent);
    try {
      const { trackings, ...account } = await asOfNow(calls.fetchTrackings);
      if (!isCurrent()) return;
      const all = replaceAll(store.getState().trackings, trackings);
      store.setState({ ...account, trackings: all, error: null, heardAt: clock.now() });
      void keptTrackings.keep(store.getState());
      void endPresses(trackings);
    } catch (error) {
      if (isCurrent()) store.setState({ error });
    } finally {
      if (isCurrent()) store.setState({ loading: false });
    }
  },

  /** For screens that only want to know what is tracked already. */
  async loadFirst(): Promise<void> {
    const { heardAt, loading } = store.getState();
    if (heardAt === null && !loading) await priceTrackings.load();
  },

  /** Brings those of one trip up to date. Fails with what the backend says. */
  async loadTrip(
    tripId: number,
    options?: { includeSeries?: boolean },
  ): Promise<TrackingTripContext | null> {
    const { tripContext } = await take(
      asOfNow(() => calls.fetchTripTrackings(tripId, options)),
      ({ trackings: known }, { trackings }) => ({
        trackings: replaceOfTrip(known, trackings, tripId),
      }),
    );
    return tripContext;
  },

  /** The trip was deleted, and its trackings with it. */
  async forgetTrip(tripId: number): Promise<void> {
    const isSameUser = sameUser();
    await showKept(isSameUser);
    if (!isSameUser()) return;
    changes++;
    for (const { id } of trackingsOfTrip(store.getState().trackings, tripId))
      store.setState(without(id));
    if (store.getState().heardAt !== null) await keptTrackings.keep(store.getState());
  },

  /** With the price of every day. */
  loadOne: (id: number): Promise<PriceTracking> =>
    take(
      asOfNow(() => calls.fetchTracking(id)),
      ({ trackings }, tracking) => ({ trackings: putTracking(trackings, tracking) }),
    ),

  /** Fails with what the backend says, with `upgrade_required` at the limit of the account. */
  track: (tracking: calls.NewTracking): Promise<PriceTracking> =>
    take(calls.createTracking(tracking), ({ trackings, used }, tracking) => {
      changes++;
      return { trackings: putTracking(trackings, tracking), used: used === null ? null : used + 1 };
    }),

  change: (id: number, change: calls.TrackingChange): Promise<PriceTracking> =>
    take(calls.updateTracking(id, change), ({ trackings }, tracking) => {
      changes++;
      return { trackings: putTracking(trackings, tracking) };
    }),

  /** Answers whether it is gone. */
  async remove(id: number): Promise<boolean> {
    const removed = store.getState().trackings.filter((tracking) => tracking.id === id);
    try {
      await take(calls.deleteTracking(id), () => {
        changes++;
        return without(id);
      });
      void endPresses(removed);
      return true;
    } catch (error) {
      console.warn('[priceTrackings] not removed:', error);
      return false;
    }
  },
};
