/*
 * Shows a settings row with the state of offline hearing for the traveller's chosen language, and
 * opens a sheet with the download on press. Both the row's value and the sheet's title come from
 * the voice state that `useLanguageNeeds` reports.
 */
import { useState } from 'react';

import { useTexts } from '@/core/texts/useTexts';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { Row } from '@/core/ui/Row';

import { useAudioLanguage } from '@/hearing/speechLanguage';
import { languageLabel } from '@/core/languages/languageCatalog';
import type { LanguageCoverage } from './coverage';
import { useLanguageNeeds } from './useLanguageNeeds';
import { speechOfflineTexts } from '@/hearing/speechOfflineTexts';
import { VoiceDownload } from './VoiceDownload';

/**
 * States in which there is nothing left to download. A state missing here reads as not saved, and
 * the sheet's title then offers the download.
 */
const WORDS = {
  builtin: 'speechOffline.works',
  ready: 'speechOffline.works',
  unsupported: 'speechOffline.not_possible',
} as const satisfies Partial<Record<LanguageCoverage['state'], string>>;

/** Whether the traveller's own language is heard without a network, and the way to change that. */
export function OfflineVoiceRow() {
  const t = useTexts(speechOfflineTexts);
  const [open, setOpen] = useState(false);
  const { selectedLanguage: language } = useAudioLanguage();
  // Without a chosen language an empty string is asked about, and the sheet below stays shut even
  // when the row is pressed.
  const { languages, downloading, progress = 0, checking } = useLanguageNeeds([language ?? '']);
  const state = languages[0]?.voice.state;
  const settled = state && state in WORDS ? WORDS[state as keyof typeof WORDS] : null;
  // A running download goes before the state: progress 0.426 shows as 43 percent.
  const value = downloading
    ? t('speechOffline.save_progress', { percent: Math.round(progress * 100) })
    : t(settled ?? 'speechOffline.not_saved');
  const offer = t('speechOffline.mic_needs_download', { language: languageLabel(language) });
  return (
    <>
      <Row
        icon="offline"
        title={t('speechOffline.title')}
        value={!state || checking ? undefined : value}
        opens
        onPress={() => setOpen(true)}
      />
      <BottomSheet
        visible={open && !!language}
        title={settled ? t('speechOffline.title') : offer}
        onClose={() => setOpen(false)}
      >
        <VoiceDownload language={language!} />
      </BottomSheet>
    </>
  );
}
