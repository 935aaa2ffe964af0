import { useEffect, useMemo, useState } from 'react';

import { useAssistantModels } from '@/assistant/useAssistantModels';
import { whileCurrent } from '@/core/tools/latest';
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

function useUserLanguage(): string | null {
  const [language, setLanguage] = useState<string | null>(null);
  useEffect(
    () =>
      whileCurrent((isCurrent) => {
        userSpeechLanguage().then(
          (own) => isCurrent() && setLanguage(own),
          () => undefined,
        );
      }),
    [],
  );
  return language;
}

/** Ways without a network are part of what a trip takes, where there are any. */
function useStreetBytes({ id, type }: OfflineTrip, isNeeded: boolean): number {
  const [bytes, setBytes] = useState(0);
  useEffect(() => {
    if (!isNeeded || !roadGraphStore.roadGraphSupported(type)) return;
    return whileCurrent((isCurrent) => {
      void roadGraphStore
        .estimateRoadGraphBytes({ id, type })
        .then((estimate) => isCurrent() && setBytes(estimate));
    });
  }, [id, type, isNeeded]);
  return isNeeded ? bytes : 0;
}

/** What the trip itself takes. Undefined where only its days can tell. */
function useTripBytes(trip: OfflineTrip, isNeeded: boolean): number | 'asking' | undefined {
  const { id, type, userId, shareToken } = trip;
  const [bytes, setBytes] = useState<number | 'asking'>();
  useEffect(() => {
    if (!isNeeded) return;
    return whileCurrent((isCurrent) => {
      setBytes('asking');
      void guessTripBytes({ id, type, userId, shareToken })
        .catch(() => null)
        .then((guess) => isCurrent() && setBytes(guess ?? undefined));
    });
  }, [id, type, userId, shareToken, isNeeded]);
  return isNeeded ? bytes : undefined;
}

/** The copy on the phone, looked up also when a download has ended: its map comes last. */
function useCopy(trip: OfflineTrip, moved: string): TripCacheInfo | null {
  const [saved] = useState(() => savedCopy(trip));
  useEffect(() => saved.watch(), [saved]);
  useEffect(() => void saved.look(), [saved, moved]);
  return useStore(saved.store).copy;
}

/** Follows everything that a trip needs for the time without a network. Another trip needs another `key`. */
export function useOfflineDownload(trip: OfflineTrip): OfflineDownloadState {
  useEffect(() => void initDownloadCenter(), []);
  const { items } = useDownloadCenter();
  const modelState = useAssistantModels();
  const run = useStore({ subscribe: subscribeToOfflineRuns, getState: () => getOfflineRun(trip) });
  const userLanguage = useUserLanguage();
  const { online } = useNetworkState();

  const countries = trip.country_codes?.join() ?? '';
  const languages = useMemo(
    () => tripSpeechLanguages({ country_codes: countries.split(',') }, userLanguage),
    [countries, userLanguage],
  );
  const recommended = getRecommendedAssistant();
  const needs = useLanguageNeeds(
    languagesForAssistant(languages, languageAssistant(modelState)).offline,
  );
  const nuviNeeds = useLanguageNeeds(languagesForAssistant(languages, 'nuvi').offline);

  const tripItem = items.find(
    ({ kind, tripId, tripType }) => kind === 'trip' && tripId === trip.id && tripType === trip.type,
  );
  const copy = useCopy(trip, `${tripItem?.status} ${run?.state.trip}`);
  const isNew = copy?.cached === false && online;
  const tripBytes = useTripBytes(trip, isNew);
  const roadGraphBytes = useStreetBytes(trip, copy?.cached === false);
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
    tripBytes,
    roadGraphBytes,
    online,
  });
}
