import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { Button } from '@/core/ui/Button';
import { openAppSettings } from '@/platform/sharing/openAddress';

import { composerTexts } from './composerTexts';

/** For travellers who don't let the app listen: they miss nothing, and can change their mind. */
export function VoiceMicOffNote() {
  const t = useTexts(composerTexts);
  return (
    <Banner icon="mic-off" text={t('audio.mic_off_note')}>
      <Button
        small
        kind="secondary"
        title={t('audio.open_settings')}
        onPress={() => void openAppSettings()}
      />
    </Banner>
  );
}
