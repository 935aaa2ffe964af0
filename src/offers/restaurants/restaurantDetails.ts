import { apiFetchJSON } from '@/core/client/apiFetch';
import { repeatable } from '@/core/client/repeatable';
import type { LocaleCode } from '@/core/texts/locales';
import type { GrowingList } from '@/core/tools/growingList';
import type { Restaurant } from '@/records/restaurant';

const BATCH = 3;
/** For one restaurant with one network. */
const MOST_TRIES = 3;

export interface FoundRestaurant extends Restaurant {
  details_loaded?: boolean;
  details_loading?: boolean;
}

type Id = Restaurant['location_id'];
type Details = Partial<Restaurant> & { error?: unknown };

async function fetchDetails(ids: Id[], locale: LocaleCode): Promise<Record<string, Details>> {
  const answer = await apiFetchJSON<{ details?: Record<string, Details> } | null>(
    '/restaurants/batch_details',
    repeatable('POST', { location_ids: ids, locale }),
  );
  return answer?.details ?? {};
}

/** What a search has said stays where the details say nothing. */
const withDetails = (restaurant: FoundRestaurant, details: Details): FoundRestaurant => ({
  ...restaurant,
  ...Object.fromEntries(Object.entries(details).filter(([, value]) => value != null)),
  location_id: restaurant.location_id,
  details_loaded: true,
});

/** Gets the details of the restaurants in a list, a few at a time: first of those in sight. */
export function restaurantDetails(list: GrowingList<FoundRestaurant, number>, locale: LocaleCode) {
  const tries = new Map<Id, number>();
  let inSight: Id[] = [];
  let wanted = new Set<Id>();
  let isBusy = false;

  const isMissing = ({ details_loaded, details_loading }: FoundRestaurant) =>
    !details_loaded && !details_loading;
  const missing = () => list.getState().items.filter(isMissing);

  async function load(ids: Id[]): Promise<void> {
    const asked = new Set(ids);
    const each = (change: (restaurant: FoundRestaurant) => FoundRestaurant) =>
      list.change((one) => (asked.has(one.location_id) ? change(one) : one));
    each((one) => ({ ...one, details_loading: true }));
    const details = await fetchDetails(ids, locale).catch(
      (error: unknown): Record<string, Details> => {
        console.warn('Failed to load restaurant details:', error);
        return {};
      },
    );
    each((one) => {
      const found = details[one.location_id];
      const settled = { ...one, details_loading: false };
      return found && !found.error ? withDetails(settled, found) : settled;
    });
  }

  async function loadWanted(): Promise<void> {
    if (isBusy) return;
    isBusy = true;
    for (;;) {
      const batch = missing()
        .map((one) => one.location_id)
        .filter((id) => wanted.has(id) && (tries.get(id) ?? 0) < MOST_TRIES)
        .slice(0, BATCH);
      if (!batch.length) break;
      for (const id of batch) {
        // Those that don't come are asked for again when the traveller looks anew.
        wanted.delete(id);
        tries.set(id, (tries.get(id) ?? 0) + 1);
      }
      await load(batch);
    }
    isBusy = false;
  }

  return {
    /** These are in sight now. */
    look(restaurants: readonly Restaurant[]): Promise<void> {
      inSight = restaurants.map((one) => one.location_id);
      wanted = new Set(inSight);
      return loadWanted();
    },
    /** With another network, what didn't come may come after all. */
    lookAgain(): Promise<void> {
      tries.clear();
      wanted = new Set(inSight);
      return loadWanted();
    },
    /** A map shows all of them at once. */
    async loadAll(): Promise<void> {
      const ids = missing().map((one) => one.location_id);
      if (ids.length) await load(ids);
    },
  };
}
