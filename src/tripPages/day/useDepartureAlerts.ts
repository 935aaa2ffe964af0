import { useEffect, useEffectEvent } from 'react';

import { localToday } from '@/trips/facts/tripDates';

import type { DayPage } from './day.types';

async function watchStops({ day, address }: DayPage): Promise<void> {
  const [{ departureAlerts }, { departureStopsOf }] = await Promise.all([
    import('@/companion/departures/departureAlerts'),
    import('@/companion/departures/departureStops'),
  ]);
  await departureAlerts.start(address.id, departureStopsOf(day, localToday()));
}

/** Whoever opens today's day of an own trip is told when it is time to leave for its stops. */
export function useDepartureAlerts(page: DayPage | null): void {
  const isToday = !!page?.canEdit && !page.offline && page.day.date === localToday();
  const start = useEffectEvent(() => {
    if (!page) return;
    watchStops(page).catch((error) => console.warn('[DepartureAlerts] not started:', error));
  });
  const stops = page?.day.destinations;
  useEffect(() => {
    if (isToday) start();
  }, [isToday, stops]);
}
