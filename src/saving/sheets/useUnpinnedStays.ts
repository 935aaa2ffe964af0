import { useEffect, useState } from 'react';

import { tripApi } from '@/core/client/tripApi';
import { whileCurrent } from '@/core/tools/latest';
import type { KnownTrip } from '@/records/tripAddress';
import { mapWithConcurrency } from '../download/mapWithConcurrency';
import { allDaysOf } from '@/trips/facts/tripDays';

import {
  hasCoordinates,
  type NightRun,
  stayNameOf,
  stayRowId,
  type UnpinnedStay,
  unpinnedNights,
} from './unpinnedNights';

/** The day as it is now: the stay may have been pinned, and not every day can be changed. */
async function checkStay(run: NightRun): Promise<UnpinnedStay | null> {
  const day = await tripApi.getDayItinerary(run.dayId, 'user_trip').catch(() => null);
  if (day?.editable !== true || hasCoordinates(day.location_for_sleep)) return null;
  const tripDayDestinationId = stayRowId(day, run.stopKey);
  if (tripDayDestinationId === null) return null;
  return { ...run, name: stayNameOf(day.location_for_sleep) || run.name, tripDayDestinationId };
}

/** Only of the traveller's own trips. Never fails: a trip is saved without this look, too. */
export async function loadUnpinnedStays(address: KnownTrip): Promise<UnpinnedStay[]> {
  if (address.type !== 'user_trip' || !address.userId) return [];
  try {
    const trip = await tripApi.getTrip(address);
    const found = await mapWithConcurrency(unpinnedNights(allDaysOf(trip)), 4, checkStay);
    return found.filter((stay) => stay !== null);
  } catch (error) {
    console.warn("[UnpinnedStays] Could not read the trip's stays:", error);
    return [];
  }
}

/** Looked up anew each time that the view opens. */
export function useUnpinnedStays(
  { id, type, userId }: KnownTrip,
  visible: boolean,
): UnpinnedStay[] {
  const [stays, setStays] = useState<UnpinnedStay[]>([]);
  useEffect(() => {
    if (!visible) return;
    return whileCurrent((isCurrent) => {
      void loadUnpinnedStays({ id, type, userId }).then((found) => isCurrent() && setStays(found));
      return () => setStays([]);
    });
  }, [visible, id, type, userId]);
  return stays;
}
