import { useEffect } from 'react';

import { useStore } from '@/core/tools/useStore';

import { type TripInPlanning, tripsInPlanning } from './tripsInPlanning';

/** What is being written, also since before the app was closed. */
export function useTripsInPlanning(): readonly TripInPlanning[] {
  useEffect(() => void tripsInPlanning.resume(), []);
  return useStore(tripsInPlanning.store).trips;
}
