import type { ReactNode } from 'react';
import { Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

import { radius, space } from './scale';
import { useColors } from './useColors';

type Props = {
  children: ReactNode;
  onPress?: () => void;
  /** Read out in place of all words on a card to press, so it has to say what matters in them. */
  label?: string;
  disabled?: boolean;
  /** Pictures reach the card's edge without it. */
  padded?: boolean;
  style?: StyleProp<ViewStyle>;
  testID?: string;
};

/** What lies on a page or a sheet looks the same everywhere. */
export function useCardLook(): ViewStyle {
  const { colors, isDarkMode } = useColors();
  return {
    backgroundColor: colors.cardBackground,
    borderColor: colors.border,
    borderWidth: StyleSheet.hairlineWidth,
    borderRadius: radius.l + 4,
    boxShadow: isDarkMode
      ? undefined
      : '0px 1px 2px rgba(15, 40, 60, 0.05), 0px 4px 12px rgba(15, 40, 60, 0.04)',
  };
}

export function Card({ children, onPress, label, disabled, padded = true, style, testID }: Props) {
  const look = [useCardLook(), padded ? styles.padded : styles.clipped, style];
  if (!onPress)
    return (
      <View style={look} testID={testID}>
        {children}
      </View>
    );
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={onPress}
      testID={testID}
      style={({ pressed }) => [look, pressed && styles.pressed, disabled && styles.disabled]}
    >
      {children}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  clipped: { overflow: 'hidden' },
  padded: { padding: space.l },
  pressed: { opacity: 0.85, transform: [{ scale: 0.985 }] },
  disabled: { opacity: 0.45 },
});
