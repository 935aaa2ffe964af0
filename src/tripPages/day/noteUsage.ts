import { recordUsage } from '@/agencies/departures/usageEvents';
import type { DepartureUsage } from '@/records/departure';

import type { DayPage } from './day.types';

/** The agency that leads a trip learns what is of use to its travellers. */
export function noteUsage({ trip, isOwner }: DayPage, kind: DepartureUsage): void {
  if (trip?.agency_departure && isOwner) recordUsage(trip.id, kind).catch(() => undefined);
}
