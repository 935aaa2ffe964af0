/*
 * Works out what the phone lacks for one trip. `readinessGaps` puts three sources into one record:
 * the trip's own `offline` state, the models on the phone and the languages that
 * `missingTripLanguages` finds. The sync asks `somethingMissing` whether that calls for a
 * reminder, and `reminderCopy` words the same record.
 */
import type { AssistantModel } from '@/assistant/assistantModels';
import { modelManager } from '@/assistant/modelManager';

import { getDownloadCenterSnapshot, getRecommendedAssistant } from '../center/downloadCenter';
import { getReadiness, type ReadinessTrip } from '../ready/tripReadiness';
import { installedAssistant } from '../run/assistantLanguages';
import { missingTripLanguages } from '../run/missingTripLanguages';
import type { OfflineTrip } from '../run/offlineRun.types';

/** What a trip still lacks for the time without a network. What is on its way isn't missing. */
export interface ReadinessGaps {
  trip?: ReadinessTrip;
  tripMissing: boolean;
  tripStale: boolean;
  /** The one that suits the phone, when it has none. */
  assistantModel: AssistantModel | null;
  languagesMissing: string[];
}

type KnownOfTrip = Pick<ReadinessTrip, 'id' | 'name'> & Partial<ReadinessTrip>;

export const offlineTripOf = (trip: KnownOfTrip, userId: number | null): OfflineTrip => ({
  id: trip.id,
  type: 'user_trip',
  name: trip.name,
  userId: userId ?? undefined,
  dayCount: trip.dayCount ?? null,
  country_codes: trip.countryCodes ?? null,
  offline: trip.offline,
});

function missingAssistant(): AssistantModel | null {
  // A model that is still downloading counts as there, so no other one is recommended meanwhile.
  const isThere = installedAssistant(modelManager.getState()) || modelManager.isDownloading();
  return isThere ? null : getRecommendedAssistant();
}

export async function readinessGaps(trip?: ReadinessTrip): Promise<ReadinessGaps> {
  // With no trip the assistant isn't looked for either, so `somethingMissing` is false even on a
  // phone without a model.
  if (!trip)
    return { tripMissing: false, tripStale: false, assistantModel: null, languagesMissing: [] };
  const languagesMissing = await missingTripLanguages(offlineTripOf(trip, getReadiness().userId));
  // The type is compared as well as the id, and a status other than `running` leaves the trip
  // missing or stale.
  const isOnItsWay = getDownloadCenterSnapshot().items.some(
    ({ tripId, tripType, status }) =>
      tripId === trip.id && tripType === 'user_trip' && status === 'running',
  );
  return {
    trip,
    tripMissing: trip.offline === 'missing' && !isOnItsWay,
    tripStale: trip.offline === 'stale' && !isOnItsWay,
    assistantModel: missingAssistant(),
    languagesMissing,
  };
}

export const somethingMissing = (gaps: ReadinessGaps): boolean =>
  gaps.tripMissing || gaps.tripStale || !!gaps.assistantModel || gaps.languagesMissing.length > 0;
