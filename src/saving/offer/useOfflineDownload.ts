/*
 * Gathers what the phone, the download list, the current run and the network say about one trip,
 * and hands it to a plain function that works out the state. The copy on the phone is looked up
 * first, because the trip's size and the street data are only asked for once that copy is known to
 * be absent. Language needs are worked out for the present assistant and for the larger one.
 */
import { useEffect, useMemo, useState } from 'react';

import { useAssistantModels } from '@/assistant/useAssistantModels';
import { useLoaded } from '@/core/client/useLoaded';
import { useStore } from '@/core/tools/useStore';
import { useNetworkState } from '@/core/ui/useNetworkState';
import { roadGraphStore } from '@/maps/streets/streetFiles';
import { userSpeechLanguage } from '@/hearing/capability/userSpeechLanguage';
import { tripSpeechLanguages } from '@/languages/tripLanguages';
import { useLanguageNeeds } from '@/languages/useLanguageNeeds';
import type { TripCacheInfo } from '@/trips/copies/tripCache';

import {
  getRecommendedAssistant,
  initDownloadCenter,
  useDownloadCenter,
} from '../center/downloadCenter';
import { languageAssistant, languagesForAssistant } from '../run/assistantLanguages';
import { getOfflineRun, subscribeToOfflineRuns, type OfflineTrip } from '../run/offlineRuns';
import { savedCopy } from '../savedCopy';
import { guessTripBytes } from './guessTripBytes';
import {
  offlineDownloadState,
  upgradeOffered,
  type OfflineDownloadState,
} from './offlineDownloadState';

/** Ways without a network are part of what a trip takes, where there are any. */
function useStreetBytes({ id, type }: OfflineTrip, isNeeded: boolean): number {
  const canHave = isNeeded && roadGraphStore.roadGraphSupported(type);
  const estimate = () => roadGraphStore.estimateRoadGraphBytes({ id, type });
  const { data = 0 } = useLoaded(canHave ? estimate : null, [id, type]);
  // Back to 0 as soon as it isn't needed, even if a size was loaded before.
  return isNeeded ? data : 0;
}

/** What the trip itself takes. Undefined where only its days can tell. */
function useTripBytes(trip: OfflineTrip, isNeeded: boolean): number | 'asking' | undefined {
  const { id, type, userId, shareToken } = trip;
  const guess = () => guessTripBytes({ id, type, userId, shareToken });
  // No answer yet reads as 'asking', while a null answer stays null and becomes undefined below.
  // The state then estimates from the number of days.
  const { data = 'asking' } = useLoaded(isNeeded ? guess : null, [id, type, userId, shareToken]);
  return isNeeded && data !== null ? data : undefined;
}

/** The copy on the phone, looked up also when a download has ended: its map comes last. */
function useCopy(trip: OfflineTrip, moved: string): TripCacheInfo | null {
  // Made once for the first trip this hook sees and kept from then on, which is why another trip
  // needs a fresh mount.
  const [saved] = useState(() => savedCopy(trip));
  useEffect(() => saved.watch(), [saved]);
  // The value of `moved` isn't read; its change alone triggers another look.
  useEffect(() => void saved.look(), [saved, moved]);
  return useStore(saved.store).copy;
}

/** Follows everything that a trip needs for the time without a network. Another trip needs another `key`. */
export function useOfflineDownload(trip: OfflineTrip): OfflineDownloadState {
  useEffect(() => void initDownloadCenter(), []);
  const { items } = useDownloadCenter();
  const modelState = useAssistantModels();
  const run = useStore({ subscribe: subscribeToOfflineRuns, getState: () => getOfflineRun(trip) });
  const { data: userLanguage = null } = useLoaded(userSpeechLanguage, null);
  const { online } = useNetworkState();

  // Joined into a string so that the memo compares the codes by value. A new array with the same
  // codes then keeps the same list of languages.
  const countries = trip.country_codes?.join() ?? '';
  const languages = useMemo(
    () => tripSpeechLanguages({ country_codes: countries.split(',') }, userLanguage),
    [countries, userLanguage],
  );
  const recommended = getRecommendedAssistant();
  const needs = useLanguageNeeds(
    languagesForAssistant(languages, languageAssistant(modelState)).offline,
  );
  // Hooks must run on every render, so this is asked even without an upgrade on offer, and the
  // result is dropped further down.
  const nuviNeeds = useLanguageNeeds(languagesForAssistant(languages, 'nuvi').offline);

  const tripItem = items.find(
    ({ kind, tripId, tripType }) => kind === 'trip' && tripId === trip.id && tripType === trip.type,
  );
  // The text changes whenever the listed download or the run's trip part changes its status, for
  // instance from 'running running' to 'running done', and the copy is looked up again.
  const copy = useCopy(trip, `${tripItem?.status} ${run?.state.trip}`);
  // False also while the copy is still null, so an unfinished lookup doesn't count as a missing
  // copy.
  const isNew = copy?.cached === false;
  const tripBytes = useTripBytes(trip, isNew);
  const roadGraphBytes = useStreetBytes(trip, isNew);
  return offlineDownloadState({
    trip,
    tripItem,
    tripCopy: copy ?? undefined,
    modelState,
    assistantItem: items.find(({ kind }) => kind === 'assistant'),
    recommended,
    languages,
    needs,
    nuviNeeds: upgradeOffered(modelState, recommended) ? nuviNeeds : null,
    userLanguage,
    run,
    // Until the phone was looked through, nobody knows whether there is anything to fetch.
    tripBytes: copy ? tripBytes : 'asking',
    roadGraphBytes,
    online,
  });
}
