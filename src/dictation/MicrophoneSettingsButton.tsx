import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { speechTexts } from '@/hearing/turns/speechTexts';
import { openAppSettings } from '@/platform/sharing/openAddress';

/** Who has refused the microphone twice isn't asked again: then only the phone's settings help. */
export function MicrophoneSettingsButton() {
  const t = useTexts(speechTexts);
  return (
    <Button
      small
      kind="secondary"
      title={t('audio.open_settings')}
      onPress={() => void openAppSettings()}
    />
  );
}
