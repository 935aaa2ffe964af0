import type { CruiseSailingsResponse, CruiseScrape } from '@/records/cruiseSailing';

/** Between two questions how far it is. */
export const SCRAPE_POLL_MS = 4000;
/** From the first question on. Then nobody asks any more. */
export const SCRAPE_POLL_MAX_MS = 180_000;

type Status = CruiseScrape['status'];
type Answer = Pick<CruiseSailingsResponse, 'enabled' | 'sailings' | 'scrape'>;

const isRunning = (status: Status | null | undefined) =>
  status === 'pending' || status === 'running';

export const scrapeFinished = (status: Status | null | undefined): boolean =>
  status === 'succeeded' || status === 'failed';

type CruiseSearchState = 'first_load' | 'disabled' | 'refreshing' | 'results' | 'failed';

/** What there is to show. `followed` is what was heard of the scrape since the answer. */
export function cruiseSearchState(
  answer: Answer | null,
  followed: Status | null = null,
): CruiseSearchState {
  if (!answer) return 'first_load';
  if (!answer.enabled) return 'disabled';
  const status = followed ?? answer.scrape?.status;
  const isEmpty = !answer.sailings.length;
  if (isRunning(status)) return isEmpty ? 'first_load' : 'refreshing';
  return status === 'failed' && isEmpty ? 'failed' : 'results';
}

interface Follow {
  /** The scrape that has just ended: an answer may be behind. */
  finishedId?: CruiseScrape['id'] | null;
  firstPollAt?: number | null;
  now: number;
}

/** The scrape whose end is worth waiting for. */
export function scrapeToFollow(
  { scrape }: Pick<Answer, 'scrape'>,
  { finishedId = null, firstPollAt = null, now }: Follow,
): CruiseScrape | null {
  if (!scrape?.id || !isRunning(scrape.status)) return null;
  if (finishedId !== null && String(scrape.id) === String(finishedId)) return null;
  return firstPollAt !== null && now - firstPollAt >= SCRAPE_POLL_MAX_MS ? null : scrape;
}
