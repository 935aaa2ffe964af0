import { ApiError } from '@/core/client/apiError';
import { apiFetch } from '@/core/client/apiFetch';
import { getNetworkErrorMessage, readJSON } from '@/core/client/networkErrors';
import { apiPath } from '@/core/client/path';
import { session } from '@/core/session/session';
import { getCurrentLocale } from '@/core/texts/texts';
import { clock } from '@/platform/clock/clock';
import { createStateStore } from '@/core/tools/createStateStore';
import { latest } from '@/core/tools/latest';
import { network } from '@/platform/network/network';
import type { FeaturedTrip } from '@/records/trip';
import {
  getCachedFeaturedTrips,
  setCachedFeaturedTrips,
} from '@/trips/copies/caches/featuredTripsCache';

interface FeaturedTripsState {
  trips: FeaturedTrip[];
  loading: boolean;
  /** There is neither a network nor a copy. */
  offline: boolean;
  error: string | null;
}

const MAX_RETRIES = 4;
const BASE_DELAY_MS = 1000;
const MAX_DELAY_MS = 30_000;

/** Doubles with each retry. `chance` spreads the phones that a failure has struck at once. */
export function calculateBackoffDelay(retry: number, chance = Math.random()): number {
  const base = BASE_DELAY_MS * 2 ** retry;
  return Math.min(base + base * 0.25 * (2 * chance - 1), MAX_DELAY_MS);
}

const preferredCurrency = () => session.store.getState().user?.preferred_currency || null;

/** A trip that no link opens is of no use to anybody. */
const canBeOpened = (item: FeaturedTrip | null) => !!item?.trip && !!item.preference?.share_token;

async function fetchFeaturedTrips(locale: string) {
  const answer = await apiFetch(apiPath`/api/featured_trips?locale=${locale}`);
  if (!answer.ok) throw new ApiError('Failed to fetch featured trips', answer.status);
  const body = await readJSON<{
    featured_trips?: FeaturedTrip[];
    display_currency?: string | null;
  } | null>(answer);
  return {
    trips: (body?.featured_trips ?? []).filter(canBeOpened),
    currency: body?.display_currency,
  };
}

/** Shows the kept copy first, then asks the backend, and asks again when that fails. */
export function featuredTripsLoader(onNews: (trips: FeaturedTrip[]) => void = () => undefined) {
  const store = createStateStore<FeaturedTripsState>(
    { trips: [], loading: true, offline: false, error: null },
    { name: 'featuredTrips' },
  );
  const loads = latest(() => [getCurrentLocale(), preferredCurrency()]);

  /**
   * Done once the first answer is dealt with, so that a pull to refresh ends. Later attempts go on
   * unseen, or behind the skeleton of an empty list.
   */
  async function ask(isCurrent: () => boolean, silent: boolean, attempt = 0): Promise<void> {
    const locale = getCurrentLocale();
    const wished = preferredCurrency();
    if (!silent && attempt === 0) store.setState({ loading: true });
    try {
      const { trips, currency } = await fetchFeaturedTrips(locale);
      if (!isCurrent()) return;
      store.setState({ trips, error: null });
      await setCachedFeaturedTrips(trips, locale, currency ?? wished);
      onNews(trips);
    } catch (error) {
      if (!isCurrent()) return;
      if (!network.state().online) return store.setState({ loading: false });
      if (attempt < MAX_RETRIES) {
        const wait = calculateBackoffDelay(attempt);
        console.warn(
          `[FeaturedTrips] Retry ${attempt + 1}/${MAX_RETRIES} in ${Math.round(wait)}ms...`,
        );
        await clock.wait(wait);
        if (isCurrent()) void ask(isCurrent, silent, attempt + 1);
        return;
      }
      if (!silent && !store.state.trips.length) {
        console.warn('Error fetching featured trips after retries:', error);
        store.setState({ error: getNetworkErrorMessage(error) });
      }
    }
    if (isCurrent()) store.setState({ loading: false });
  }

  return {
    store,
    /** For the first look, and whenever the language, the currency or the network has changed. */
    async load(): Promise<void> {
      const isCurrent = loads.begin();
      const currency = preferredCurrency();
      const copy = await getCachedFeaturedTrips(getCurrentLocale(), { currency });
      if (!isCurrent()) return;
      const served = !!copy?.length;
      if (served) store.setState({ trips: copy, loading: false });
      if (!network.state().online)
        return store.setState({ offline: !served, loading: false, error: null });
      store.setState({ offline: false });
      await ask(isCurrent, served);
    },
    /** The traveller asks for news. */
    reload(): Promise<void> {
      store.setState({ error: null });
      return ask(loads.begin(), false);
    },
  };
}
