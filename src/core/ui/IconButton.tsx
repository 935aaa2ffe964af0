import type { Ref } from 'react';
import { ActivityIndicator, Pressable, StyleSheet, type View } from 'react-native';

import { chosenState } from './chosenState';
import { Icon, type IconName } from './Icon';
import { radius, touch } from './scale';
import type { ColorName } from './themeColors';
import { useColors } from './useColors';

export type IconButtonProps = {
  icon: IconName;
  /** What it does, for people who listen to the app. */
  label: string;
  onPress: () => void;
  /** "floating" lies over maps and pictures. */
  kind?: 'plain' | 'tinted' | 'primary' | 'stop' | 'floating';
  color?: ColorName;
  size?: number;
  filled?: boolean;
  busy?: boolean;
  disabled?: boolean;
  /** For switches such as "favourite". */
  selected?: boolean;
  /** For what unfolds something below it. */
  expanded?: boolean;
  testID?: string;
  ref?: Ref<View>;
};

export function IconButton({
  icon,
  label,
  onPress,
  kind = 'plain',
  color = kind === 'primary' || kind === 'stop' ? 'buttonText' : 'text',
  size = 24,
  filled,
  busy = false,
  disabled = false,
  selected,
  expanded,
  testID,
  ref,
}: IconButtonProps) {
  const { colors } = useColors();
  const fill = {
    plain: undefined,
    tinted: colors.backgroundTertiary,
    primary: colors.buttonPrimary,
    stop: colors.error,
    floating: colors.cardBackground,
  }[kind];
  const pressedFill = {
    plain: colors.buttonSecondaryPressed,
    tinted: colors.buttonSecondaryPressed,
    primary: colors.buttonPrimaryPressed,
    stop: colors.error,
    floating: colors.buttonSecondaryPressed,
  }[kind];
  return (
    <Pressable
      ref={ref}
      accessibilityRole="button"
      accessibilityLabel={label}
      {...chosenState(selected)}
      aria-expanded={expanded}
      aria-busy={busy}
      aria-disabled={disabled || busy}
      disabled={disabled || busy}
      hitSlop={4}
      onPress={onPress}
      testID={testID}
      style={({ pressed }) => [
        styles.button,
        { backgroundColor: pressed ? pressedFill : fill },
        kind === 'floating' && { boxShadow: `0px 2px 10px ${colors.cardShadow}` },
        pressed && styles.pressed,
        disabled && styles.disabled,
      ]}
    >
      {busy ? (
        <ActivityIndicator color={colors[color]} />
      ) : (
        <Icon name={icon} size={size} color={color} filled={filled} />
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: {
    width: touch,
    height: touch,
    borderRadius: radius.round,
    alignItems: 'center',
    justifyContent: 'center',
  },
  pressed: { transform: [{ scale: 0.94 }] },
  disabled: { opacity: 0.4 },
});
