import { useTexts } from '@/core/texts/useTexts';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { Button } from '@/core/ui/Button';
import { lateView } from '@/core/ui/lateView';

import { languageLabel } from '@/core/languages/languageCatalog';
import { speechOfflineTexts } from '@/hearing/speechOfflineTexts';

const VoiceDownload = lateView(() => import('./VoiceDownload').then((file) => file.VoiceDownload));

type Props = {
  /** Open as long as there is one. */
  language: string | null;
  onClose: () => void;
  /** The sheet is to be closed, and the keyboard to come. */
  onTypeInstead: () => void;
};

/** For a traveller who has spoken a language that this phone can't hear without a network yet. */
export function VoiceDownloadSheet({ language, onClose, onTypeInstead }: Props) {
  const t = useTexts(speechOfflineTexts);
  return (
    <BottomSheet
      visible={!!language}
      title={t('speechOffline.mic_needs_download', { language: languageLabel(language) })}
      onClose={onClose}
      footer={
        <Button
          wide
          kind="secondary"
          icon="keyboard"
          title={t('speechOffline.type_instead')}
          onPress={onTypeInstead}
        />
      }
    >
      {!!language && <VoiceDownload language={language} />}
    </BottomSheet>
  );
}
