/*
 * Looks up the stop of an alarm in its day's plan and flattens position, name and trip into one
 * object that can become route parameters.
 */
import type { TripKind } from '@/records/trip';
import { mapPositionOf, type Position } from '@/trips/facts/position';
import type { OfflineDayPlan } from '@/trips/timing/timing.types';

import type { DayAlarm } from './alarm.types';

/** The stop that an alarm leads to. It travels with the alarm's notice. */
export interface DirectionsTarget extends Position {
  /**
   * Left out when the alarm has no destination id, since a null would turn into the text "null" in
   * the route.
   */
  destId?: number;
  stopKey: string;
  destName: string;
  tripId: number;
  dayId: number;
  tripType: TripKind;
}

export function directionsTargetFor(
  { stopsByKey, tripId, dayId, tripType }: OfflineDayPlan,
  { stopKey, destinationId }: Pick<DayAlarm, 'stopKey' | 'destinationId'>,
): DirectionsTarget | null {
  const stop = stopsByKey.get(stopKey);
  const position = mapPositionOf(stop);
  // Without a position there is nowhere to lead to.
  if (!stop || !position) return null;
  return {
    ...(destinationId !== null && { destId: destinationId }),
    stopKey,
    destName: stop.name ?? '',
    ...position,
    tripId,
    dayId,
    tripType,
  };
}
