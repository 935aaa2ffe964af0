/*
 * Boils the state of a language's photo and voice models, and the assistant on the phone, down to
 * one line with an icon. offlineNote tries its cases in order and the first that fits wins, so
 * their order is part of the meaning. The small checks beside it are shared with the download
 * offer, which keeps the note and the offer from contradicting each other.
 */
import { isLanguageOfflineFor } from '@/core/languages/languageCapability';
import type { AssistantModel } from '@/core/languages/languageCatalog';
import type { IconName } from '@/core/ui/iconPaths';
import { offlineVoiceQuality } from '@/hearing/capability/offlineVoiceQuality';
import { speechOfflineTexts } from '@/hearing/speechOfflineTexts';

import type { LanguageCoverage } from '../coverage';
import type { Ability, LanguageNeeds } from '../languageNeeds';

/** What a language can do on this phone without a network, in a line. */
export interface LanguageNote {
  text: string;
  icon?: IconName;
  /** Everything works. */
  isGood?: true;
}

export type Covered = LanguageNeeds['languages'][number];

/**
 * A running download still counts as missing, as it can't be used yet. A part left to the system
 * counts unless it is pending, when there is nothing to ask of the user.
 */
const isMissing = (part: LanguageCoverage): boolean =>
  part.state === 'needed' ||
  part.state === 'error' ||
  part.state === 'downloading' ||
  (part.state === 'system' && !part.pending);

const works = ({ state }: LanguageCoverage) => state === 'builtin' || state === 'ready';

/**
 * Photo stays ahead of voice, because the names are joined into text keys such as 'photo_voice'.
 * Without a language the list is empty.
 */
export const missingParts = (language?: Covered): Ability[] =>
  (['photo', 'voice'] as const).filter((part) => language && isMissing(language[part]));

/** Whether only the larger assistant translates the language without a network. */
export const needsNuvi = (language: string, assistant: AssistantModel | null): boolean =>
  assistant === 'dessa' && !isLanguageOfflineFor(language, assistant);

/** Whether the app's own model would hear it, and often wrongly. */
export const isRoughVoice = ({ language, voice }: Covered): boolean =>
  voice.state !== 'builtin' &&
  voice.state !== 'system' &&
  offlineVoiceQuality(language) === 'rough';

/**
 * Clamped before rounding: 0.55 gives 55, 1.2 gives 100, and no progress at all gives 0.
 */
export const percentOf = (progress = 0): number =>
  Math.round(100 * Math.min(1, Math.max(0, progress)));

const progressOf = (part: LanguageCoverage) => (part.state === 'downloading' ? part.progress : 0);

export function offlineNote(entry: Covered, assistant: AssistantModel | null): LanguageNote {
  const { t } = speechOfflineTexts;
  const { language, photo, voice } = entry;
  // Comes before any download, since photo and voice models alone wouldn't translate the language
  // offline.
  if (needsNuvi(language, assistant))
    return { icon: 'info', text: t('speechOffline.note_needs_nuvi') };
  if (photo.state === 'downloading' || voice.state === 'downloading') {
    // The part further along speaks for both: 0.3 and 0.55 show 55%.
    const percent = percentOf(Math.max(progressOf(photo), progressOf(voice)));
    return { icon: 'download', text: t('speechOffline.note_saving', { percent }) };
  }
  const missing = missingParts(entry);
  if (missing.length) {
    // The list isn't empty here, so the joined names are one of these three.
    const parts = missing.join('_') as 'photo' | 'voice' | 'photo_voice';
    return { icon: 'download', text: t(`speechOffline.note_needs_${parts}`) };
  }
  // From here on nothing is missing. Roughness must be asked before the check mark below, or a
  // poor voice would be shown as working well.
  if (voice.state === 'ready' && isRoughVoice(entry))
    return { icon: 'info', text: t('speechOffline.note_voice_rough') };
  if (works(photo) && works(voice))
    return { icon: 'check', text: t('speechOffline.note_works_offline'), isGood: true };
  // What remains has at least one part that is unsupported or pending with the system, so only the
  // working one is named.
  if (works(voice)) return { text: t('speechOffline.note_typing_voice') };
  if (works(photo)) return { text: t('speechOffline.note_typing_photo') };
  return { text: t('speechOffline.note_typing_only') };
}
