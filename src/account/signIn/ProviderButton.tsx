/*
 * Draws the button for one provider, whose name picks the title, the mark and the test id. It
 * starts nothing itself: a press goes to the caller, which hands back `busy` and `disabled`.
 */
import { ActivityIndicator, Pressable, StyleSheet } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { Drawing } from '@/platform/drawing/drawing';

import { MARK_UNITS, providerMarks } from './providerMarks';
import type { Provider } from './providerSignIn';
import { signInTexts } from './signInTexts';

/**
 * `busy` swaps the content for a spinner, `disabled` blocks presses. SignInWays disables all its
 * provider buttons during a run, but only the running one is busy.
 */
type Props = { provider: Provider; busy: boolean; disabled: boolean; onPress: () => void };

export function ProviderButton({ provider, busy, disabled, onPress }: Props) {
  const t = useTexts(signInTexts);
  const { colors } = useColors();
  // A further provider needs a text under this key as well as an entry in `providerMarks`;
  // "wechat" reads `profile.continue_with_wechat`. The title is also the label, so the button
  // keeps its name while the spinner hides the words. The mark is given the button's own ground
  // colour to draw with.
  const title = t(`profile.continue_with_${provider}`);
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={title}
      aria-busy={busy}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={onPress}
      testID={`${provider}-signin-button`}
      style={({ pressed }) => [
        styles.button,
        { backgroundColor: colors.cardBackground, borderColor: colors.inputBorder },
        busy && styles.busy,
        pressed && styles.pressed,
      ]}
    >
      {busy ? (
        <ActivityIndicator color={colors.text} />
      ) : (
        <>
          <Drawing
            width={22}
            height={22}
            units={MARK_UNITS}
            shapes={providerMarks[provider](colors.cardBackground)}
          />
          <Text weight="medium" style={styles.title}>
            {title}
          </Text>
        </>
      )}
    </Pressable>
  );
}

/**
 * A minimum height keeps the button from shrinking around the spinner, yet lets it grow with large
 * text.
 */
const styles = StyleSheet.create({
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.m,
    minHeight: 52,
    paddingVertical: space.s,
    paddingHorizontal: space.l,
    borderWidth: 1,
    borderRadius: radius.l,
  },
  title: { flexShrink: 1 },
  busy: { opacity: 0.6 },
  pressed: { opacity: 0.8, transform: [{ scale: 0.98 }] },
});
