import { apiFetchJSON } from '@/core/client/apiFetch';
import { session } from '@/core/session/session';
import { getCurrentLocale } from '@/core/texts/texts';
import type { Activity } from '@/records/activity';
import type { Position } from '@/trips/facts/position';

/** In which activities can be listed. The backend puts them in order. */
export const ACTIVITY_ORDERS = [
  'DEFAULT',
  'TRAVELER_RATING',
  'PRICE_LOW_TO_HIGH',
  'PRICE_HIGH_TO_LOW',
  'ITINERARY_DURATION',
] as const;
export type ActivityOrder = (typeof ACTIVITY_ORDERS)[number];

export interface ActivitySearch extends Partial<Position> {
  /** The name of a place. Empty where the position alone counts. */
  location: string;
  /** "YYYY-MM-DD", or empty. */
  start_date: string;
  end_date: string;
  sort: ActivityOrder;
}

const MOST = '20';

export async function searchActivities(search: ActivitySearch): Promise<Activity[]> {
  const { sort, ...place } = search;
  const query = new URLSearchParams({
    currency_code: session.store.getState().user?.preferred_currency || 'USD',
    sort,
    start: '1',
    count: MOST,
    // Prices and lengths come as words.
    locale: getCurrentLocale(),
  });
  for (const [name, value] of Object.entries(place))
    if (value !== '' && value !== undefined) query.set(name, String(value));
  const answer = await apiFetchJSON<{ activities?: Activity[] } | null>(
    `/activities/search?${query}`,
  );
  return answer?.activities ?? [];
}
