import { extractLanguageCode } from '@/core/texts/locales';
import { systemVoice } from '@/platform/speaking/systemVoice';
import type { SystemVoiceInfo } from '@/platform/speaking/systemVoice.types';

/** From the best sound to the worst, by what phones call their voices. 0 is never chosen. */
function systemVoiceRank({ identifier = '', quality }: SystemVoiceInfo): number {
  const id = identifier.toLowerCase();
  // Robots and jokes, and voices that fall silent without a network.
  if (/eloquence|speech\.synthesis\.voice|network/.test(id)) return 0;
  if (id.includes('premium')) return 4;
  if (quality === 'Enhanced' || id.includes('enhanced')) return 3;
  return id.includes('super-compact') ? 1 : 2;
}

const plainTag = (tag = '') => tag.replaceAll('_', '-').toLowerCase();

/** The sound counts more than the accent. The first of equals is taken. */
export function pickBestSystemVoice(
  voices: readonly SystemVoiceInfo[],
  language: string,
): string | undefined {
  let best = { score: 0, identifier: undefined as string | undefined };
  for (const voice of voices) {
    const rank = systemVoiceRank(voice);
    if (!rank || extractLanguageCode(voice.language ?? '') !== extractLanguageCode(language))
      continue;
    const score = rank * 2 + Number(plainTag(voice.language) === plainTag(language));
    if (score > best.score) best = { score, identifier: voice.identifier };
  }
  return best.identifier;
}

let listed: Promise<SystemVoiceInfo[]> | null = null;

/** The phone is asked once, and again after it has failed to answer. */
export async function getBestSystemVoice(language: string): Promise<string | undefined> {
  listed ??= systemVoice.voices();
  const voices = await listed.catch(() => {
    listed = null;
    return [];
  });
  return pickBestSystemVoice(voices, language);
}
