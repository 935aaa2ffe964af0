import { speechAppLanguage } from '@/hearing/engines/speechEngines';
import type { ModelError } from '@/models/model.types';
import { photoFor, voiceFor, type Covered, type LanguageCoverage } from './coverage';
import type { Part } from './parts';

export type Ability = 'photo' | 'voice';

/** What the phone can do in some languages without a network, and what is missing for more. */
export interface LanguageNeeds {
  languages: { language: string; photo: LanguageCoverage; voice: LanguageCoverage }[];
  covered: Record<Ability, string[]>;
  missing: Record<Ability, string[]>;
  /** What is still to be fetched. */
  bytes: Record<Ability | 'total', number>;
  downloading: boolean;
  /** From 0 to 1, while something is on its way. */
  progress?: number;
  /** Why something failed. */
  error?: ModelError;
  checking?: boolean;
}

const UNKNOWN: Covered = { coverage: { state: 'unsupported' }, parts: [] };
const ABILITIES = { photo: photoFor, voice: voiceFor };

const isCovered = ({ state }: LanguageCoverage) => state === 'builtin' || state === 'ready';
const isMissing = ({ state }: LanguageCoverage) =>
  !isCovered({ state } as LanguageCoverage) && state !== 'unsupported';

export const distinctParts = (parts: Part[]): Part[] => [
  ...new Map(parts.map((part) => [part.key, part])).values(),
];

const bytesOf = (parts: Part[]) =>
  distinctParts(parts).reduce((sum, part) => sum + part.bytes(), 0);

/** The app's names of languages, each once. */
export const appLanguages = (tags: readonly string[]): string[] => [
  ...new Set(tags.map((tag) => speechAppLanguage(tag) ?? tag.trim()).filter(Boolean)),
];

/** What is being downloaded. */
interface UnderWay {
  /** How far these have come, by bytes; null while none of them is on its way. */
  progressOver: (parts: Part[]) => number | null;
  /** Whether it was asked for a moment ago, and nothing has begun yet. */
  isAsked: (ability: Ability, language: string) => boolean;
}

export function languageNeeds(
  tags: readonly string[],
  { progressOver, isAsked }: UnderWay,
): LanguageNeeds {
  const rows = appLanguages(tags).map((language) => {
    const known = speechAppLanguage(language) !== null;
    return {
      language,
      photo: known ? ABILITIES.photo(language) : UNKNOWN,
      voice: known ? ABILITIES.voice(language) : UNKNOWN,
    };
  });
  const those = (which: (coverage: LanguageCoverage) => boolean, ability: Ability) =>
    rows.filter((row) => which(row[ability].coverage));
  const named = (which: typeof isCovered) => ({
    photo: those(which, 'photo').map(({ language }) => language),
    voice: those(which, 'voice').map(({ language }) => language),
  });
  const missingParts = (ability: Ability) =>
    those(isMissing, ability).flatMap((row) => row[ability].parts);
  const all = rows.flatMap(({ photo, voice }) => [photo, voice]);
  const missing = named(isMissing);
  const asked = (['photo', 'voice'] as const).some((ability) =>
    missing[ability].some((language) => isAsked(ability, language)),
  );
  const progress = progressOver(all.flatMap(({ parts }) => parts)) ?? (asked ? 0 : null);
  const failed = all.map(({ coverage }) => coverage).find(({ state }) => state === 'error');
  return {
    languages: rows.map(({ language, photo, voice }) => ({
      language,
      photo: photo.coverage,
      voice: voice.coverage,
    })),
    covered: named(isCovered),
    missing,
    bytes: {
      photo: bytesOf(missingParts('photo')),
      voice: bytesOf(missingParts('voice')),
      total: bytesOf([...missingParts('photo'), ...missingParts('voice')]),
    },
    downloading: progress !== null,
    ...(progress !== null && { progress }),
    ...(failed?.state === 'error' && { error: failed.error }),
    ...(all.some(({ checking }) => checking) && { checking: true }),
  };
}
