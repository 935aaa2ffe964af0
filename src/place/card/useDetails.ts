/*
 * Loads the details of a stop's place and folds the outcome into one value: the details, null when
 * there are none to be had, or undefined during loading.
 */
import { useLoaded } from '@/core/client/useLoaded';
import { useLocale } from '@/core/texts/useTexts';
import type { DestinationDetails } from '@/records/destination';
import type { TripStop } from '@/records/trip';
import { loadDetails, mayHaveDetails, type ShownFrom } from '@/trips/copies/loadDetails';

/** Undefined while they are on their way. */
export function useDetails(stop: TripStop, from: ShownFrom): DestinationDetails | null | undefined {
  // Null instead of a function means there is nothing to ask for.
  const load = mayHaveDetails(stop) ? () => loadDetails(stop, from) : null;
  // A change of language or of the offline state loads the details anew.
  const { data, error } = useLoaded(load, [useLocale(), from.offline]);
  return !load || error ? null : data;
}
