import { ensureAccount } from '@/account/signIn/useEnsureAccount';
import { failureOf } from '@/core/client/failure';
import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { getKickoffLocation } from '@/core/location/kickoffLocation';
import { createStateStore } from '@/core/tools/createStateStore';
import { latest } from '@/core/tools/latest';
import { poll } from '@/core/tools/poll';
import { sha256Text } from '@/platform/files/digest';
import type { TripConciergeRun } from '@/records/conciergeRun';
import { tellNewTrip } from '@/trips/open/newTrips';

import { fetchRun, startFromWords, type TripWish } from '../trip/setupCalls';
import { isEnded } from '../trip/setupPhase';

const PAUSE_MS = 3000;
const MOST_READS = 240;

interface ConciergeState {
  run: TripConciergeRun | null;
  isStarting: boolean;
  /** Why it has not started. */
  problem: string | null;
  /** It goes on, but nobody follows it any more. */
  isSlow: boolean;
}

const START: ConciergeState = { run: null, isStarting: false, problem: null, isSlow: false };

/** Where it begins is only asked when the traveller doesn't say it. */
async function withStart(wish: TripWish): Promise<TripWish> {
  return wish.origin ? wish : { ...wish, ...(await getKickoffLocation().catch(() => null)) };
}

/** One trip from words: its plan, its offers and its trackings. */
export function createConcierge() {
  const store = createStateStore<ConciergeState>(START, { name: 'concierge' });
  const starts = latest();
  let stop = () => {};

  function show(run: TripConciergeRun): void {
    store.setState({ run });
    if (isEnded(run) && run.user_trip_preference_id) tellNewTrip();
  }

  /** Back to the form. */
  function reset(): void {
    leave();
    store.replaceState(START);
  }

  async function look(id: number): Promise<TripConciergeRun | null> {
    let isGone = false;
    const run = await fetchRun(id).catch((error: unknown) => {
      isGone = failureOf(error).status === 404;
      return null;
    });
    // A late answer never takes the place of its end, nor of another run.
    const shown = store.getState().run;
    // A link that was followed long ago answers with a trip that may be deleted by now.
    if (isGone && shown?.id === id) reset();
    if (run && shown?.id === id && !isEnded(shown)) show(run);
    return run;
  }

  function follow({ id }: TripConciergeRun): void {
    stop();
    const options = {
      pollFn: () => look(id),
      shouldStop: (run: TripConciergeRun | null) => !!run && isEnded(run),
      maxAttempts: MOST_READS,
    };
    stop = poll(
      PAUSE_MS,
      () => options,
      ({ gaveUp }) => store.setState({ isSlow: gaveUp }),
    );
  }

  function leave(): void {
    starts.cancel();
    stop();
  }

  return {
    store,
    leave,
    reset,

    /** The same link starts once, also when it is opened again. */
    async start(wish: TripWish, isFromLink = false): Promise<void> {
      if (store.getState().isStarting) return;
      const isCurrent = starts.begin();
      store.replaceState({ ...START, isStarting: true });
      try {
        if (!(await ensureAccount())) return;
        const clientKey = isFromLink ? await sha256Text(JSON.stringify(wish)) : undefined;
        const run = await startFromWords({ ...(await withStart(wish)), clientKey });
        if (!isCurrent()) return;
        show(run);
        if (!isEnded(run)) follow(run);
      } catch (error) {
        if (isCurrent()) store.setState({ problem: getNetworkErrorMessage(error) });
      } finally {
        if (isCurrent()) store.setState({ isStarting: false });
      }
    },

    async lookAgain(): Promise<void> {
      const { run } = store.getState();
      if (run) await look(run.id);
      const now = store.getState().run;
      if (now && !isEnded(now)) follow(now);
      else store.setState({ isSlow: false });
    },
  };
}
