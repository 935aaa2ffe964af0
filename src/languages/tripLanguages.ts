/*
 * Turns a trip and its traveller's language into one list of speech languages, and hands that list
 * to the language support for download with the wanted abilities.
 */
import { languagesForCountries } from '@/core/languages/countryLanguages';
import { speechAppLanguage } from '@/hearing/engines/speechEngines';
import { type Abroad, countriesOf } from '@/trips/facts/tripCountries';
import { appLanguages, type Ability } from './languageNeeds';
import { languageSupport } from './languageSupport';

export const TRIP_SPEECH_MAX_LOCAL_LANGUAGES = 3;

/** What is spoken where a trip goes, and what the traveller speaks. */
export function tripSpeechLanguages(trip: Abroad, userLanguage?: string | null): string[] {
  const own = speechAppLanguage(userLanguage);
  // The limit holds for local languages alone: the traveller's own is added afterwards, so three
  // local ones and Japanese make four.
  const local = languagesForCountries(countriesOf(trip), { max: TRIP_SPEECH_MAX_LOCAL_LANGUAGES });
  return appLanguages(own ? [...local, own] : local);
}

export const downloadTripLanguages = (
  trip: Abroad,
  abilities: readonly Ability[],
  userLanguage?: string,
): Promise<void> => languageSupport.download(tripSpeechLanguages(trip, userLanguage), abilities);
