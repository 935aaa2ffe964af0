import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { MicrophoneSettingsButton } from '@/dictation/MicrophoneSettingsButton';

import { composerTexts } from './composerTexts';

/** For travellers who don't let the app listen: they miss nothing, and can change their mind. */
export function VoiceMicOffNote() {
  const t = useTexts(composerTexts);
  return (
    <Banner icon="mic-off" text={t('audio.mic_off_note')}>
      <MicrophoneSettingsButton />
    </Banner>
  );
}
