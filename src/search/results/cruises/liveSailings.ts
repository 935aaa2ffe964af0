import { apiFetchJSON } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';
import { createStateStore } from '@/core/tools/createStateStore';
import { latest } from '@/core/tools/latest';
import { cruiseSearchPath } from '@/offers/cruises/cruiseSearch';
import { readSailings, type SailingsAnswer } from '@/offers/cruises/readSailings';
import {
  SCRAPE_POLL_MAX_MS,
  SCRAPE_POLL_MS,
  scrapeFinished,
  scrapeToFollow,
} from '@/offers/cruises/scrapes';
import { clock } from '@/platform/clock/clock';
import type {
  CruiseScrape,
  CruiseSearchForm,
  CruiseSailingsResponse,
} from '@/records/cruiseSailing';

interface State {
  answer: CruiseSailingsResponse | null;
  /** What was heard since the answer of how the gathering goes. */
  followed: CruiseScrape['status'] | null;
  isLoading: boolean;
  error: unknown;
  /** For how many milliseconds the gathering has been followed. */
  waited: number;
}

const statusOf = (id: CruiseScrape['id']): Promise<CruiseScrape['status'] | null> =>
  apiFetchJSON<{ scrape?: CruiseScrape }>(apiPath`/cruise_scrapes/${id}`).then(
    (answer) => answer.scrape?.status ?? null,
    // It goes on, whether it can be asked about or not.
    () => null,
  );

/** The cruises of a search. Their prices may still be on their way: then they are waited for. */
export function liveSailings(form: CruiseSearchForm) {
  const questions = latest();
  const store = createStateStore<State>({
    answer: null,
    followed: null,
    isLoading: false,
    error: null,
    waited: 0,
  });
  const { getState, setState, subscribe } = store;
  let followedSince: number | null = null;
  let cancelPoll = () => {};

  function stop(): void {
    cancelPoll();
    questions.cancel();
  }

  async function load(retry: boolean, finishedId: CruiseScrape['id'] | null = null) {
    const path = cruiseSearchPath(form, retry);
    if (!path) return;
    const isCurrent = questions.begin();
    setState({ isLoading: true });
    try {
      const answer = readSailings(await apiFetchJSON<SailingsAnswer>(path));
      if (!isCurrent()) return;
      const now = clock.running();
      const scrape = scrapeToFollow(answer, { finishedId, firstPollAt: followedSince, now });
      // The answer may be behind, and still call unfinished what has just ended.
      const isOver = !scrape && !scrapeFinished(answer.scrape?.status);
      setState({ answer, isLoading: false, followed: isOver ? 'succeeded' : null });
      if (scrape) follow(scrape.id);
    } catch (error) {
      if (isCurrent()) setState({ isLoading: false, error, followed: 'failed' });
    }
  }

  function follow(id: CruiseScrape['id']): void {
    const since = (followedSince ??= clock.running());
    cancelPoll = clock.after(SCRAPE_POLL_MS, async () => {
      const isCurrent = questions.begin();
      const status = await statusOf(id);
      if (!isCurrent()) return;
      const waited = clock.running() - since;
      setState({ waited });
      if (status === 'succeeded') await load(false, id);
      // Whoever has waited that long is not left waiting for ever.
      else if (status === 'failed' || waited >= SCRAPE_POLL_MAX_MS)
        setState({ followed: 'failed' });
      else follow(id);
    });
  }

  return {
    getState,
    subscribe,
    stop,
    /** Asks anew. With `retry` the prices are gathered anew, too. */
    async reload(retry = false): Promise<void> {
      stop();
      followedSince = null;
      const { answer } = getState();
      const kept = answer?.sailings.length ? answer : null;
      setState({ answer: kept, followed: null, error: null, waited: 0 });
      await load(retry);
    },
  };
}
