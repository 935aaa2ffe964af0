import type { AssistantModel } from '@/assistant/assistantModels';
import { offlineVoiceQuality } from '@/hearing/capability/offlineVoiceQuality';
import type { LanguageCoverage } from '@/languages/coverage';
import type { Ability, LanguageNeeds } from '@/languages/languageNeeds';

import { languagesForAssistant } from './assistantLanguages';
import type { DownloadFailure } from './offlineRun.types';

/** What is still to be fetched to read photos, or to be heard, in some languages. */
export interface LanguagePartFacts {
  id: Ability;
  bytes: number;
  /** From 0 to 1. */
  progress: number;
  languages: string[];
  /** Those whose packs the phone itself fetches. */
  fromGoogle?: string[];
  /** Those that are heard, though not well. */
  rough?: string[];
  status: 'running' | 'needed' | 'failed';
  error?: DownloadFailure;
}

/** What a trip's languages have and lack for the time without a network, with one of the assistants. */
export interface LanguagePicture {
  offlineLanguages: string[];
  /** What only the larger assistant translates. */
  needsNuvi: string[];
  needs: LanguageNeeds | null;
  photo: LanguagePartFacts | null;
  voice: LanguagePartFacts | null;
  /** The phone was asked for these packs, and they come by themselves. */
  voiceComingFromGoogle: string[];
}

/** The phone fetches it by itself. */
export const isPending = (coverage: LanguageCoverage) =>
  coverage.state === 'system' && !!coverage.pending;
const isCounted = (coverage: LanguageCoverage) =>
  ['needed', 'error', 'downloading', 'system'].includes(coverage.state) && !isPending(coverage);

/** From 0 to 1, whatever was told. */
export const within = (progress: number | undefined): number =>
  Number.isFinite(progress) ? Math.min(1, Math.max(0, progress!)) : 0;

function progressOf(
  coverages: LanguageCoverage[],
): Pick<LanguagePartFacts, 'status' | 'progress' | 'error'> {
  const running = coverages.flatMap((one) => (one.state === 'downloading' ? [one.progress] : []));
  if (running.length) {
    const sum = running.reduce((total, progress) => total + within(progress), 0);
    return { status: 'running', progress: sum / running.length };
  }
  const errors = coverages.flatMap((one) => (one.state === 'error' ? [one.error] : []));
  const status = errors.length === coverages.length ? 'failed' : 'needed';
  return { status, progress: 0, ...(errors.length && { error: { ...errors[0] } }) };
}

export function languagePartFacts(
  needs: LanguageNeeds | null,
  id: Ability,
): LanguagePartFacts | null {
  const counted = needs?.languages.filter((one) => isCounted(one[id])) ?? [];
  if (!needs || !counted.length) return null;
  const named = (which: (typeof counted)[number][]) => which.map(({ language }) => language);
  const fromGoogle = named(counted.filter((one) => one[id].state === 'system'));
  const rough = named(counted).filter(
    (code) => id === 'voice' && !fromGoogle.includes(code) && offlineVoiceQuality(code) === 'rough',
  );
  return {
    id,
    bytes: Math.max(0, needs.bytes[id]),
    languages: named(counted),
    ...(fromGoogle.length && { fromGoogle }),
    ...(rough.length && { rough }),
    ...progressOf(counted.map((one) => one[id])),
  };
}

export function languagePicture(
  languages: readonly string[],
  model: AssistantModel,
  needs: LanguageNeeds | null,
): LanguagePicture {
  const { offline, needsNuvi } = languagesForAssistant(languages, model);
  return {
    offlineLanguages: offline,
    needsNuvi,
    needs,
    photo: languagePartFacts(needs, 'photo'),
    voice: languagePartFacts(needs, 'voice'),
    voiceComingFromGoogle: (needs?.languages ?? [])
      .filter(({ voice }) => isPending(voice))
      .map(({ language }) => language),
  };
}
