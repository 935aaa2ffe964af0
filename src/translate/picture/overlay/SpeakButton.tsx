import { useTexts } from '@/core/texts/useTexts';
import { IconButton } from '@/core/ui/IconButton';

import { overlayTexts } from './overlayTexts';

type Props = {
  /** The row is being read aloud. */
  isSpeaking: boolean;
  /** The phone is silenced. A press still counts: whoever listens to it says why nothing is heard. */
  isSilent: boolean;
  onPress: () => void;
};

/** Reads a row aloud, or stops. */
export function SpeakButton({ isSpeaking, isSilent, onPress }: Props) {
  const t = useTexts(overlayTexts);
  if (isSpeaking && !isSilent)
    return (
      <IconButton kind="stop" icon="stop" label={t('picture_translate.stop')} onPress={onPress} />
    );
  return (
    <IconButton
      kind="tinted"
      icon={isSilent ? 'speaker-off' : 'speaker'}
      color={isSilent ? 'textSecondary' : 'primary'}
      size={20}
      label={t('picture_translate.listen')}
      onPress={onPress}
    />
  );
}
