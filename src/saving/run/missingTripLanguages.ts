/*
 * Finds which languages of a trip still lack a photo or a voice pack. The order of the steps
 * matters: the traveller's own language and the present assistant settle the list first, and
 * language support is initialized only if a language is left, before its needs are read.
 */
import { modelManager } from '@/assistant/modelManager';
import { userSpeechLanguage } from '@/hearing/capability/userSpeechLanguage';
import { languageSupport } from '@/languages/languageSupport';
import { tripSpeechLanguages } from '@/languages/tripLanguages';

import { languageAssistant, languagesForAssistant } from './assistantLanguages';
import { languagePartFacts } from './languagePicture';
import type { OfflineTrip } from './offlineRun.types';

/** The languages of a trip that still need a pack for photos or for voice. Never fails. */
export async function missingTripLanguages(trip: OfflineTrip): Promise<string[]> {
  try {
    const own = await userSpeechLanguage().catch(() => null);
    const assistant = languageAssistant(await modelManager.initialize());
    const languages = languagesForAssistant(tripSpeechLanguages(trip, own), assistant).offline;
    if (!languages.length) return [];
    await languageSupport.initialize();
    const needs = languageSupport.needsFor(languages);
    const missing = (['photo', 'voice'] as const).flatMap(
      (part) => languagePartFacts(needs, part)?.languages ?? [],
    );
    // A language that lacks both packs comes out of both passes: ['fr'] for photos and ['fr',
    // 'de'] for voice give ['fr', 'de'].
    return [...new Set(missing)];
  } catch (error) {
    console.warn('[OfflineDownload] The languages of a trip could not be read:', error);
    return [];
  }
}
