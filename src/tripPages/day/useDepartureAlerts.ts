import { useEffect, useEffectEvent } from 'react';

import { clock } from '@/platform/clock/clock';
import { tripCache } from '@/trips/copies/tripCache';
import { isTripNear } from '@/trips/facts/tripDates';
import { allDaysOf } from '@/trips/facts/tripDays';
import { fetchTownDetails } from '@/trips/open/fetchTownDetails';
import { lastSeen } from '@/trips/timing/lastSeen';

import type { DayPage } from './day.types';

async function watchStops({ day, trip, address }: DayPage): Promise<void> {
  const { id, type } = address;
  if (!trip || (id && (await tripCache.isTripCached({ id, type })))) return;
  const [{ departureAlerts }, { departureStopsOf }, { todaysPlan }, traveller] = await Promise.all([
    import('@/companion/departures/departureAlerts'),
    import('@/companion/departures/departureStops'),
    import('@/trips/timing/dayPlan'),
    lastSeen(),
  ]);
  const days = [...allDaysOf(trip), day];
  const dayItineraries = new Map(days.map((one) => [one.day_index ?? 0, one]));
  const destinationDetails = await fetchTownDetails(days);
  const plan = todaysPlan(
    { trip, dayItineraries, destinationDetails, traveller },
    new Date(clock.now()),
  );
  if (plan && plan.date === day.date) await departureAlerts.start(id, departureStopsOf(plan));
}

/** Whoever has today's day of an own trip open is told when it is time to leave for its stops. */
export function useDepartureAlerts(page: DayPage | null): void {
  const { today, day } = page ?? {};
  const isNear = !!page?.canEdit && !page.offline && isTripNear(day?.date, day?.date, today);
  const start = useEffectEvent(() => {
    if (!page) return;
    watchStops(page).catch((error) => console.warn('[DepartureAlerts] not started:', error));
  });
  useEffect(() => {
    if (isNear) start();
  }, [isNear, today, day?.destinations]);
}
