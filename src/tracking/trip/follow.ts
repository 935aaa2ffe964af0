import { failureOf } from '@/core/client/failure';
import { clock } from '@/platform/clock/clock';
import type { TrackingMatch, TripConciergeRun } from '@/records/conciergeRun';

import { isEnded } from './setupPhase';

const FIRST_WAIT = 4000;
const LONGEST_WAIT = 12_000;
const MOST_WAITS = 45;

export const nextPollDelay = (attempt: number): number =>
  Math.min(LONGEST_WAIT, Math.round(FIRST_WAIT * 1.5 ** attempt));

interface Following<T> {
  ask: () => Promise<T | null>;
  isCurrent: () => boolean;
  onNews: (news: T) => void;
}

/** Asks for a run at once and then ever more seldom. Answers its end, or null when that never came. */
export async function followRun({
  ask,
  isCurrent,
  onNews,
}: Following<TripConciergeRun>): Promise<TripConciergeRun | null> {
  for (let attempt = 0; ; attempt++) {
    // Without a network, the next question may get through.
    const run = await ask().catch(() => null);
    if (!isCurrent()) return null;
    if (run && isEnded(run)) return run;
    if (run) onNews(run);
    if (attempt === MOST_WAITS) return null;
    await clock.wait(nextPollDelay(attempt));
    if (!isCurrent()) return null;
  }
}

const MATCH_PAUSE = 2000;
const MOST_READS = 60;

export const isMatching = (match: TrackingMatch | null): boolean =>
  match?.status === 'queued' || match?.status === 'running';

const isSettled = ({ status }: TrackingMatch) => status === 'done' || status === 'failed';

/** The same for trackings that are being matched. "timeout": it goes on without us. */
export async function followMatch({
  ask,
  isCurrent,
  onNews,
}: Following<TrackingMatch>): Promise<TrackingMatch | null> {
  for (let read = 0; read < MOST_READS; read++) {
    await clock.wait(MATCH_PAUSE);
    if (!isCurrent()) return null;
    const match = await ask().catch((error: unknown) => {
      const { status } = failureOf(error);
      return status && status >= 400 && status < 500 ? { status: 'failed' } : null;
    });
    if (!isCurrent()) return null;
    if (match && isSettled(match)) return match;
    if (match && isMatching(match)) onNews(match);
  }
  return { status: 'timeout' };
}
