/*
 * Draws the row at the top of the talk screen: mute and language at the start, the profile at the
 * end. It holds no state; whether replies are muted comes from the caller and a press goes back to
 * it.
 */
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { ProfileButton } from '@/account/header/ProfileButton';
import { useTexts } from '@/core/texts/useTexts';
import { space } from '@/core/ui/scale';

import { TtsMuteButton } from '@/speaking/TtsMuteButton';
import { VoiceLanguageHeaderButton } from '../composer/VoiceLanguageHeaderButton';
import { screenTexts } from './screenTexts';

type Props = { muted: boolean; onToggleMute: () => void };

/** How the app speaks and listens, and the traveller's account. */
export function VoiceHeader({ muted, onToggleMute }: Props) {
  const t = useTexts(screenTexts);
  const { top } = useSafeAreaInsets();
  // The row scrolls with the page, so it adds the safe area at the top itself.
  return (
    <View style={[styles.header, { paddingTop: top + space.s }]}>
      <TtsMuteButton
        muted={muted}
        mutedLabel={t('audio.reply_audio_muted')}
        unmutedLabel={t('audio.reply_audio_on')}
        onPress={onToggleMute}
        testID="voice-reply-mute-button"
      />
      <VoiceLanguageHeaderButton />
      <View style={styles.gap} />
      <ProfileButton />
    </View>
  );
}

/**
 * The negative margin lets the row reach into the side padding of the column; the empty gap takes
 * all free width and pushes the profile button to the end.
 */
const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', marginHorizontal: -space.s },
  gap: { flex: 1 },
});
