import { getLanguageByCode, scriptForLanguage } from '@/core/languages/languageCatalog';

/** The scripts that the phone's own text recogniser reads. */
const MLKIT_SCRIPTS = ['latin', 'chinese', 'japanese', 'korean', 'devanagari'] as const;

/** The reading packs that can be downloaded, in the order in which lists show them. */
export const PADDLE_PACKS = [
  ...(['eslav', 'cyrillic', 'arabic', 'thai', 'greek'] as const),
  ...(['devanagari', 'tamil', 'telugu', 'kannada'] as const),
];
export type PaddlePack = (typeof PADDLE_PACKS)[number];

/** Packs whose lines run from right to left, and those that read less surely. */
export const RTL_PACKS: readonly PaddlePack[] = ['arabic'];
export const BETA_PACKS: readonly PaddlePack[] = ['kannada'];

export const mlKitScriptFor = (language: string) =>
  MLKIT_SCRIPTS.find((script) => script === scriptForLanguage(language));

/** Under which names the phone's recogniser is asked for a language. English is always read too. */
export function engineLocalesFor(language: string): string[] {
  const locales = getLanguageByCode(language)?.readAs;
  return locales ? [...new Set([...locales, 'en-US'])] : [];
}

const EAST_SLAVIC = ['ru', 'uk', 'be'];

/** The pack that reads a language, if the phone's own recogniser doesn't. */
export function paddlePackFor(language: string): PaddlePack | undefined {
  if (mlKitScriptFor(language)) return undefined;
  if (EAST_SLAVIC.includes(language)) return 'eslav';
  return PADDLE_PACKS.find((pack) => pack === scriptForLanguage(language));
}

/** What reads photos in a language. Languages that the app doesn't know are left to the phone. */
export function ocrEngineFor(language: string): 'mlkit' | 'paddle' | undefined {
  if (!getLanguageByCode(language) || mlKitScriptFor(language)) return 'mlkit';
  return paddlePackFor(language) && 'paddle';
}
