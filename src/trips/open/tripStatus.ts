import { failureOf, Told } from '@/core/client/failure';
import { tripApi } from '@/core/client/tripApi';
import { isRefusal } from '@/core/outbox/sendingRules';
import { sameUser } from '@/core/session/sameUser';
import { poll } from '@/core/tools/poll';
import { appState } from '@/platform/app/appState';
import type { TripPlanStatus } from '@/records/trip';

export interface TripStatusQuestion {
  tripId: number;
  /** The traveller's copy that is meant, where there is one. */
  copyId?: number | null;
}

export interface TripStatusListener {
  /** Milliseconds between two answers. They come sooner when somebody else wants them sooner. */
  pace: number;
  /** The first answer is wanted now, and not only one pace from now. */
  atOnce?: boolean;
  /** True ends the listening. */
  onStatus: (status: TripPlanStatus) => boolean | void;
  /** True ends the listening. */
  onError?: (error: unknown) => boolean | void;
}

const LOST_ANSWERS = 4;
const ignore = () => undefined;

/** Asks one question for all who listen, as long as somebody does and the app is in front. */
function createLine({ tripId, copyId }: TripStatusQuestion, onSilence: () => void) {
  const listeners = new Set<TripStatusListener>();
  let pace = Infinity;
  let stopPolling: () => void = ignore;
  let asked = 0;
  let answered = 0;

  async function ask(): Promise<void> {
    const turn = ++asked;
    const isSameUser = sameUser();
    const tell = await tripApi.getTripStatus(tripId, { userTripPreferenceId: copyId }).then(
      (status) => (listener: TripStatusListener) => listener.onStatus(status),
      (error) => (listener: TripStatusListener) => listener.onError?.(error),
    );
    // A later question was answered sooner.
    if (turn < answered) return;
    answered = turn;
    if (!isSameUser() && listeners.size) return ask();
    for (const listener of [...listeners])
      if (listeners.has(listener) && tell(listener)) leave(listener);
  }

  const polling = { pollFn: ask };

  let active = appState.isActive();
  const forgetApp = appState.onChange((now) => {
    if (now && !active) void ask();
    active = now;
    keepPace();
  });

  function keepPace(): void {
    const quickest = active ? Math.min(...[...listeners].map((one) => one.pace)) : Infinity;
    if (quickest === pace) return;
    stopPolling();
    pace = quickest;
    if (pace < Infinity) stopPolling = poll(pace, () => polling, ignore);
  }

  function leave(listener: TripStatusListener): void {
    if (!listeners.delete(listener)) return;
    keepPace();
    if (listeners.size) return;
    forgetApp();
    onSilence();
  }

  return {
    join(listener: TripStatusListener): () => void {
      listeners.add(listener);
      keepPace();
      const isAsking = asked > answered;
      if (listener.atOnce && active && !isAsking) void ask();
      return () => leave(listener);
    },
  };
}

const lines = new Map<string, ReturnType<typeof createLine>>();

/**
 * Tells how far the planning of a trip is, and the checks after it, until the answered function is
 * called. However many listen to one trip, the backend is asked once.
 */
export function followTripStatus(
  question: TripStatusQuestion,
  listener: TripStatusListener,
): () => void {
  const key = `${question.tripId}/${question.copyId ?? ''}`;
  const line = lines.get(key) ?? createLine(question, () => lines.delete(key));
  lines.set(key, line);
  return line.join(listener);
}

/** One answer. */
export const askTripStatus = (question: TripStatusQuestion): Promise<TripPlanStatus> =>
  new Promise((resolve, reject) => {
    followTripStatus(question, {
      pace: Infinity,
      atOnce: true,
      onStatus: (status) => (resolve(status), true),
      onError: (error) => (reject(error), true),
    });
  });

/** The backend is there, and fails at this trip. One that does so each time never tells how it ends. */
export const isBreakdown = (error: unknown): boolean => failureOf(error).status === 500;

const planFailure = ({ failure_reason, error_code = null }: TripPlanStatus): Error =>
  Object.assign(new Told(failure_reason ?? ''), { error_code });

/** Waits until a trip is planned. Fails when it can't be; a few lost answers in a row don't matter. */
export function whenPlanned(tripId: number, pace = 5000): Promise<TripPlanStatus> {
  let lost = 0;
  return new Promise((resolve, reject) => {
    followTripStatus(
      { tripId },
      {
        pace,
        atOnce: true,
        onStatus(status) {
          lost = 0;
          if (status.state === 'planned') resolve(status);
          else if (status.state === 'plan_failed') reject(planFailure(status));
          else return false;
          return true;
        },
        onError(error) {
          const isFinal = isRefusal(error) || ++lost >= LOST_ANSWERS;
          if (isFinal) reject(error);
          return isFinal;
        },
      },
    );
  });
}
