import { createStateStore } from '@/core/tools/createStateStore';
import { latest } from '@/core/tools/latest';
import { clock } from '@/platform/clock/clock';

/** For so long one can count on the prices of a search. */
const FRESH_MS = 30 * 60_000;

interface Options<Search, Offer> {
  search: Search;
  /** What was found for it already. */
  offers?: Offer[];
  dateOf: (search: Search) => string;
  find: (search: Search) => Promise<Offer[]>;
  /** Hears of every search whose offers are now on the screen. */
  onFound: (search: Search, offers: Offer[]) => void;
}

interface State<Search, Offer> {
  /** What the offers on the screen were searched with. As long as there are none, what is wanted. */
  search: Search;
  /** Null until the first search has ended well. */
  offers: Offer[] | null;
  /** The chosen date, from the press on. */
  date: string;
  isSearching: boolean;
  error: unknown;
}

/**
 * Offers of a search that can be moved to another date. The last ones stay until the new are there,
 * and when these don't come.
 */
export function datedSearch<Search, Offer>({
  search: first,
  offers,
  dateOf,
  find,
  onFound,
}: Options<Search, Offer>) {
  const searches = latest();
  /** What the traveller has asked for last and not given up. */
  let wanted = first;
  let foundAt = clock.now();
  const { getState, setState, subscribe } = createStateStore<State<Search, Offer>>({
    search: first,
    offers: offers ?? null,
    date: dateOf(first),
    isSearching: false,
    error: null,
  });

  async function run(search: Search): Promise<void> {
    const isCurrent = searches.begin();
    wanted = search;
    const { search: shown, offers } = getState();
    setState({
      search: offers ? shown : search,
      date: dateOf(search),
      isSearching: true,
      error: null,
    });
    try {
      const found = await find(search);
      if (!isCurrent()) return;
      foundAt = clock.now();
      setState({ search, offers: found, isSearching: false });
      onFound(search, found);
    } catch (error) {
      if (isCurrent()) setState({ date: dateOf(getState().search), isSearching: false, error });
    }
  }

  return {
    getState,
    subscribe,
    /** Searches, unless what is wanted is there and can still be booked. */
    async begin(): Promise<void> {
      const { offers, isSearching, error } = getState();
      const isFresh = offers && !error && clock.now() - foundAt < FRESH_MS;
      if (!isFresh && !isSearching) await run(wanted);
    },
    async move(search: Search): Promise<void> {
      const { search: shown, offers } = getState();
      const date = dateOf(search);
      if (!offers || date !== dateOf(shown)) return run(search);
      searches.cancel();
      wanted = shown;
      setState({ date, isSearching: false, error: null });
    },
    retry: () => run(wanted),
  };
}
