import { useState } from 'react';

import { orStorageFull } from '@/core/client/networkErrors';
import { formatDuration } from '@/core/texts/format';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { latest } from '@/core/tools/latest';
import { useSingleFlight } from '@/core/tools/useSingleFlight';
import type { TripStop } from '@/records/trip';
import type { DayCardPage } from '@/trips/cardPage.types';
import { orderStops } from '@/trips/edits/orderStops';
import { inOrder, orderOf } from '@/trips/edits/stopOrder';
import { type BestOrder, bestOrder } from '@/trips/order/bestOrder';

import { orderTexts } from './orderTexts';

type Told = { best: BestOrder } | { error: string };

/** The order in which a traveller would like the stops of a day, until it is kept. */
export function useStopOrder({ day, trip, tripType, offline }: DayCardPage, onEnd: () => void) {
  const t = useTexts(orderTexts);
  const tellBest = useBestOrderLine();
  const listed = day.destinations ?? [];
  const [order, setOrder] = useState(() => orderOf(listed));
  const [told, setTold] = useState<Told | null>(null);
  const [isSearching, setSearching] = useState(false);
  const [searches] = useState(latest);
  const saving = useSingleFlight();
  // Somebody else may change the day meanwhile.
  const stops = inOrder(listed, order);

  function put(next: TripStop[], tellNow: Told | null = null): void {
    searches.cancel();
    setSearching(false);
    setOrder(orderOf(next));
    setTold(tellNow);
  }

  return {
    stops,
    isSearching,
    error: told && 'error' in told ? told.error : null,
    found: told && 'best' in told ? tellBest(told.best) : null,

    move(stop: TripStop, to: number): void {
      const others = stops.filter((one) => one !== stop);
      put([...others.slice(0, to), stop, ...others.slice(to)]);
    },

    async findBest(): Promise<void> {
      const isCurrent = searches.begin();
      setSearching(true);
      try {
        const best = await bestOrder(trip!, day, stops);
        if (isCurrent()) put(best.stops, { best });
      } catch (error) {
        console.warn('[useStopOrder] No best order:', error);
        if (isCurrent()) put(stops, { error: t('order.best_failed') });
      }
    },

    keep: () =>
      saving.run(async () => {
        try {
          await orderStops({ trip: { id: trip!.id, type: tripType }, day, offline }, stops);
          onEnd();
        } catch (error) {
          console.warn('[useStopOrder] The order was not kept:', error);
          setTold({ error: orStorageFull(error, t('order.not_saved')) });
        }
      }),
  };
}

/** What a better order is good for. */
function useBestOrderLine() {
  const t = useTexts(orderTexts);
  const locale = useLocale();
  return ({ isBetter, savedMinutes, mended }: BestOrder): string => {
    if (!isBetter) return t('order.is_best');
    const time = formatDuration(locale, Math.abs(savedMinutes) * 60);
    const count = mended.length;
    return [
      count === 1 && t('order.in_time', { name: mended[0].name ?? '' }),
      count > 1 && t('order.in_time_for_more', { count }),
      savedMinutes !== 0 && t(savedMinutes > 0 ? 'order.less_way' : 'order.more_way', { time }),
    ]
      .filter(Boolean)
      .join(' · ');
  };
}
