import { getCurrentLocale } from '@/core/texts/texts';
import type { DayCardPage } from '@/trips/cardPage.types';
import { isInChina } from '@/trips/facts/inChina';

interface Offers {
  getState: () => { items: unknown[] };
}

/**
 * What was found near the stops of days, for as long as the app runs: it is there at once when a day
 * is opened again.
 */
export function offersOfDays<O extends Offers>() {
  const found = new Map<number, { key: string; offers: O }>();
  return {
    /** Those for this question. Without a network, whatever is known of the day. */
    open({ day, offline }: DayCardPage, question: unknown, ask: () => O): O {
      const key = JSON.stringify(question);
      const known = found.get(day.id);
      if (known && (offline || known.key === key)) return known.offers;
      const offers = ask();
      found.set(day.id, { key, offers });
      return offers;
    },
    /** Partners sell nothing to people who read Chinese where Chinese services do. */
    areFor({ day, offline }: DayCardPage): boolean {
      const stops = day.destinations ?? [];
      if (!stops.length || (getCurrentLocale() === 'zh' && stops.some(isInChina))) return false;
      return !offline || !!found.get(day.id)?.offers.getState().items.length;
    },
  };
}
