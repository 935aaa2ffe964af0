/*
 * Tells a component whether the phone has Google's services, with the best present knowledge while
 * the check still runs.
 */
import { useLoaded } from '../client/useLoaded';
import { getKnownGooglePlayServices, googlePlayServices } from './googlePlayServices';

export function useGooglePlayServices(): { hasPlayServices: boolean; isLoading: boolean } {
  const { data } = useLoaded(googlePlayServices, null);
  return { hasPlayServices: data ?? getKnownGooglePlayServices(), isLoading: data === undefined };
}
