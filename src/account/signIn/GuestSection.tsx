/*
 * Draws a divider with a word in the middle, the guest button and a caption. It keeps no state:
 * the caller says what is running and what went wrong. A failure takes the caption's place, so no
 * extra line has to appear for it.
 */
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

import { signInTexts } from './signInTexts';

/**
 * `busy` and `disabled` are apart because SignInWays disables this button only while another way
 * is running. A null `failure` brings back the standing caption.
 */
type Props = { busy: boolean; disabled: boolean; failure: string | null; onPress: () => void };

export function GuestSection({ busy, disabled, failure, onPress }: Props) {
  const t = useTexts(signInTexts);
  const { colors } = useColors();
  // One element used twice; both copies flex, which keeps the word in the middle.
  const line = <View style={[styles.line, { backgroundColor: colors.separator }]} />;
  return (
    <View style={styles.section}>
      <View style={styles.divider}>
        {line}
        <Text size="small" color="textSecondary">
          {t('profile.or')}
        </Text>
        {line}
      </View>
      <Button
        wide
        kind="quiet"
        icon="user"
        title={t('profile.continue_as_guest')}
        busy={busy}
        disabled={disabled}
        onPress={onPress}
        testID="guest-signin-button"
      />
      <Text
        size="caption"
        align="center"
        color={failure ? 'errorText' : 'textSecondary'}
        aria-live="polite"
      >
        {failure ?? t('profile.guest_caption')}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  section: { gap: space.xs },
  divider: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  line: { flex: 1, height: StyleSheet.hairlineWidth },
});
