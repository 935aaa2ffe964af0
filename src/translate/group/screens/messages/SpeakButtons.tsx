import { useState } from 'react';

import { useTexts } from '@/core/texts/useTexts';
import { IconButton } from '@/core/ui/IconButton';
import { useAfterSheet } from '@/core/ui/useAfterSheet';
import { dictationTexts } from '@/dictation/dictationTexts';
import { useMissingVoice } from '@/languages/useMissingVoice';
import { VoiceDownloadSheet } from '@/languages/VoiceDownloadSheet';

import { groupTranslationService as group } from '../../service/groupTranslationService';
import { messageTexts } from './messageTexts';

type Props = {
  language: string;
  autoListening: boolean;
  onTypeInstead: () => void;
};

/** Says one thing, or all that is said from now on. */
export function SpeakButtons({ language, autoListening, onTypeInstead }: Props) {
  const t = useTexts(messageTexts, dictationTexts);
  const afterSheet = useAfterSheet();
  const isVoiceMissing = useMissingVoice(language);
  const [offersVoice, setOffersVoice] = useState(false);

  function speak(begin: () => Promise<void>): void {
    if (autoListening) void group.toggleAutoListening();
    else if (isVoiceMissing) setOffersVoice(true);
    else void begin();
  }

  return (
    <>
      <IconButton
        kind="primary"
        icon="mic"
        label={t('audio.tap_to_talk')}
        onPress={() => speak(group.startListening)}
      />
      <IconButton
        kind={autoListening ? 'stop' : 'tinted'}
        icon={autoListening ? 'stop' : 'car'}
        filled={autoListening}
        size={autoListening ? 18 : 22}
        label={t('group_translate.hands_free')}
        selected={autoListening}
        onPress={() => speak(group.toggleAutoListening)}
      />
      <VoiceDownloadSheet
        language={offersVoice && isVoiceMissing ? language : null}
        onClose={() => setOffersVoice(false)}
        onTypeInstead={() => {
          setOffersVoice(false);
          afterSheet(onTypeInstead);
        }}
      />
    </>
  );
}
