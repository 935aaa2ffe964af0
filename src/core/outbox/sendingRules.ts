import { type Failure, failureOf } from '../client/failure';

export const SHORTEST_WAIT_MS = 5000;
const BACKOFF_MAX_MS = 15 * 60_000;
/** Also when the backend asks for more. */
export const LONGEST_WAIT_MS = 2 * 3_600_000;

/** How long to wait after the given number of failed tries. */
export const backoffMs = (attempts: number, baseMs = SHORTEST_WAIT_MS): number =>
  Math.min(BACKOFF_MAX_MS, baseMs * 2 ** Math.max(0, attempts - 1));

/** A time further away than any wait was noted while the phone's clock was ahead. */
export const isDue = (at: number, now: number, longestWaitMs = LONGEST_WAIT_MS): boolean =>
  at <= now || at > now + longestWaitMs;

/** These speak of who asks, when or how often, and not of what is sent. 423: the trip is being polished. */
const ABOUT_THE_MOMENT = [401, 423, 425, 429];

/**
 * Whether the backend will never take what it was sent. Everything else is tried again: no answer,
 * 401, 408, 423, 425, 429, 5xx, and what our own code did wrong.
 */
export function isRefusal(error: unknown): boolean {
  const { kind, status } = failureOf(error);
  return kind === 'refused' && !ABOUT_THE_MOMENT.includes(status ?? 0);
}

/** After so many answers, it may take long until the backend takes an entry. */
const MOST_ANSWERS = 10;
export const isStuck = ({ answers = 0 }: { answers?: number }): boolean => answers >= MOST_ANSWERS;

/** Whether the backend has said something of the entry itself. */
export const isAnswer = (error: unknown): boolean => {
  const { status } = failureOf(error);
  return status !== null && !ABOUT_THE_MOMENT.includes(status) && !asksForPause(error);
};

const isUnanswered = ({ kind, status }: Failure): boolean =>
  status === null && (kind === 'network' || kind === 'timeout');

/** Whether there is no point in sending the rest now: nobody answers, or everybody is to wait. */
export function stopsAll(error: unknown): boolean {
  return isUnanswered(failureOf(error)) || asksForPause(error);
}

export const asksForPause = (error: unknown): boolean =>
  [429, 503].includes(failureOf(error).status ?? 0);
