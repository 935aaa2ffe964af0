/*
 * Shows the app's mute button with the labels for read-aloud translations; the caller holds the
 * muted state and handles the press, so nothing is remembered here.
 */
import { useTexts } from '@/core/texts/useTexts';
import { TtsMuteButton } from '@/speaking/TtsMuteButton';

import { lineTexts } from './lineTexts';

/** Whether translations are read aloud. */
export function SoundButton({ isMuted, onPress }: { isMuted: boolean; onPress: () => void }) {
  const t = useTexts(lineTexts);
  return (
    <TtsMuteButton
      muted={isMuted}
      mutedLabel={t('live_translate.audio_muted')}
      unmutedLabel={t('live_translate.audio_on')}
      onPress={onPress}
    />
  );
}
