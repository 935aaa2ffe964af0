import { describeDownloadError, formatDownloadBytes } from '@/core/downloads/downloadTexts';
import {
  type AssistantModel,
  languageLabel,
  TRANSLATION_LANGUAGES,
} from '@/core/languages/languageCatalog';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { speechOfflineTexts } from '@/hearing/speechOfflineTexts';

import type { LanguageNeeds } from '../languageNeeds';
import { languageSupport } from '../languageSupport';
import { useLanguageNeeds } from '../useLanguageNeeds';
import {
  isRoughVoice,
  type LanguageNote,
  missingParts,
  needsNuvi,
  offlineNote,
  percentOf,
} from './offlineNote';

/** The download with which the chosen language works without a network. */
export interface OfflineSave {
  text: string;
  action: string;
  /** While it runs. */
  progress?: string;
  /** Why the last one failed. */
  error?: string;
  onSave: () => void;
}

type Asked = {
  /** Whether somebody looks: sixty languages are reckoned only then. */
  active: boolean;
  /** The chosen one. */
  language: string;
  /** A download is offered only where it could begin. */
  online: boolean;
  /** The one on the phone. */
  assistant: AssistantModel | null;
};

const ALL = TRANSLATION_LANGUAGES.map(({ code }) => code);

/** For a picker: what each language can do without a network, and the download for the chosen one. */
export function useLanguageOfflineSupport({ active, language, online, assistant }: Asked) {
  const all = useLanguageNeeds(active ? ALL : []);
  const chosen = useLanguageNeeds(active ? [language] : []);
  const t = useTexts(speechOfflineTexts, commonTexts);

  function saveOf({ languages: [entry], ...needs }: LanguageNeeds): OfflineSave | undefined {
    const parts = missingParts(entry);
    if (!online || !parts.length || needsNuvi(language, assistant)) return undefined;
    const named = { language: languageLabel(language) };
    const wanted = parts.join('_') as 'photo' | 'voice' | 'photo_voice';
    const rough = parts.includes('voice') && isRoughVoice(entry);
    const size = needs.checking ? 0 : needs.bytes.total;
    return {
      text:
        t(`speechOffline.save_needs_${wanted}`, named) +
        (rough ? ` ${t('speechOffline.save_voice_rough')}` : ''),
      action:
        size > 0
          ? t('speechOffline.save_button', { size: formatDownloadBytes(size) })
          : t('common.save'),
      ...(needs.downloading
        ? { progress: t('speechOffline.save_progress', { percent: percentOf(needs.progress) }) }
        : needs.error && { error: describeDownloadError(needs.error) }),
      onSave: () => void languageSupport.download([language], parts),
    };
  }

  const byCode = new Map(all.languages.map((entry) => [entry.language, entry]));
  return {
    noteFor(code: string): LanguageNote | undefined {
      const entry = byCode.get(code);
      return entry && offlineNote(entry, assistant);
    },
    save: saveOf(chosen),
  };
}
