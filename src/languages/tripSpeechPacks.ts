/*
 * Prepares a trip's languages for hearing speech offline. Each language is first looked for among
 * what the phone has or can install itself; those left over are covered by the app's own models,
 * fetched together at the end. The phone is only asked on the traveller's wish, and models wait
 * for unmetered Wi-Fi unless mobile data is allowed. Runs are shared by trip, so calls that
 * overlap don't fetch twice.
 */
import { isOnUnmeteredWifi } from '@/core/downloads/unmeteredWifi';
import { appState } from '@/platform/app/appState';
import { network } from '@/platform/network/network';
import type { Trip } from '@/records/trip';
import { offlineSpeechStatus } from '@/hearing/capability/speechCapability';
import { requestSystemSpeechPack, systemSpeechPackRequest } from '@/hearing/capability/speechPacks';
import { userSpeechLanguage } from '@/hearing/capability/userSpeechLanguage';
import { languagesForCountries } from '@/core/languages/countryLanguages';
import { speechAppLanguage } from '@/hearing/engines/speechEngines';
import { speechModels } from '@/hearing/models/speechModels';
import { ownVoiceParts } from './coverage';
import { appLanguages, type Ability } from './languageNeeds';
import { languageSupport } from './languageSupport';

export const TRIP_SPEECH_MAX_LOCAL_LANGUAGES = 3;

type Abroad = Pick<Trip, 'id' | 'country_codes'> & {
  type?: string;
  trip?: Pick<Trip, 'country_codes'> | null;
};

/**
 * A record without codes of its own takes those of its trip. An empty list counts as an answer, so
 * it doesn't fall back to the trip.
 */
const countriesOf = ({ country_codes, trip }: Abroad): string[] =>
  (country_codes ?? trip?.country_codes ?? []).filter((code) => !!code);

/** What is spoken where a trip goes, and what the traveller speaks. */
export function tripSpeechLanguages(trip: Abroad, userLanguage?: string | null): string[] {
  const own = speechAppLanguage(userLanguage);
  const local = languagesForCountries(countriesOf(trip), { max: TRIP_SPEECH_MAX_LOCAL_LANGUAGES });
  return appLanguages(own ? [...local, own] : local);
}

export const downloadTripLanguages = (
  trip: Abroad,
  abilities: readonly Ability[],
  userLanguage?: string,
): Promise<void> => languageSupport.download(tripSpeechLanguages(trip, userLanguage), abilities);

export interface TripSpeechOptions {
  userLanguage?: string;
  /** The traveller has asked for it, and so can be asked by the phone. */
  userInitiated?: boolean;
  allowCellular?: boolean;
}

/** The phone is asked for its pack of a language once. True when that makes a model needless. */
async function hasPack(language: string, mayAsk: boolean): Promise<boolean> {
  const status = await offlineSpeechStatus(language);
  if (status.state === 'ready') return true;
  // Stands before the check for "pending", which may only count for the phone's own packs: a
  // language pending from another source still goes on to the models.
  if (status.source !== 'platform') return false;
  if (status.state === 'pending') return true;
  // A pack already requested isn't asked for again; unless its status is ready or pending by now,
  // the language gets a model instead.
  if (!mayAsk || systemSpeechPackRequest(language)) return false;
  const { status: answer } = await requestSystemSpeechPack(language);
  return answer !== 'not_available' && answer !== 'error';
}

async function ensure(trip: Abroad, options: TripSpeechOptions): Promise<void> {
  const { userLanguage, userInitiated = false, allowCellular = false } = options;
  const own = speechAppLanguage(userLanguage) ?? (await userSpeechLanguage());
  const languages = tripSpeechLanguages(trip, own);
  if (!network.state().online) return;
  const missing: string[] = [];
  for (const language of languages) {
    // Read anew for each language, because the app may have gone to the background while the last
    // one was awaited.
    const mayAsk = userInitiated && appState.isActive();
    if (!(await hasPack(language, mayAsk))) missing.push(language);
  }
  // Where the app's models can't run there are no parts, and the run ends after the phone's own
  // packs.
  const parts = speechModels.isSupported() ? missing.flatMap(ownVoiceParts) : [];
  if (!parts.length || !(allowCellular || isOnUnmeteredWifi())) return;
  await languageSupport.fetch(parts);
  console.log(`[TripSpeechPacks] fetched for ${missing.join(', ')}`);
}

const running = new Map<string, Promise<void>>();

/** Makes the languages of a trip heard without a network, as far as this phone can. Never fails. */
export function ensureTripSpeechPacks(
  trip: Abroad,
  options: TripSpeechOptions = {},
): Promise<void> {
  // The type is part of the key, as records of two types may share an id: id 5 without a type
  // gives "trip:5". Without an id the countries stand in, as "CH,IT".
  const key = trip.id ? `${trip.type ?? 'trip'}:${trip.id}` : countriesOf(trip).join();
  const before = running.get(key);
  if (before) return before;
  // The failure is caught before the entry is removed, so callers get a promise that resolves
  // either way, and a later call can try again.
  const run = ensure(trip, options)
    .catch((error) =>
      console.warn('[TripSpeechPacks] stage failed (trip download unaffected):', error),
    )
    .finally(() => running.delete(key));
  // Still comes before the removal above, since a promise's callbacks never run in the same turn.
  running.set(key, run);
  return run;
}
