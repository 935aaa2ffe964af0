import { Pressable, StyleSheet } from 'react-native';

import { Icon } from '@/core/ui/Icon';
import { radius, space, touch } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

import { formatCount } from './formatCount';
import type { ShownAction } from './useActions';

/** An action as an icon, beside how many have done it; what one comes for stands there in words. */
export function PillButton({
  icon,
  label,
  count,
  isDone,
  isMain,
  disabled,
  onPress,
}: Omit<ShownAction, 'key' | 'tutorialTarget'>) {
  const { colors } = useColors();
  const ink = isMain ? 'buttonText' : isDone ? 'primary' : 'textSecondary';
  const ground = isMain ? colors.buttonPrimary : undefined;
  const pressedGround = isMain ? colors.buttonPrimaryPressed : colors.buttonSecondaryPressed;
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={count === undefined ? label : `${label}, ${formatCount(count)}`}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [
        styles.button,
        isMain && styles.main,
        { backgroundColor: pressed ? pressedGround : ground },
        disabled && styles.disabled,
      ]}
    >
      {count !== undefined && (
        <Text size="small" color={ink} maxFontSizeMultiplier={1.3}>
          {formatCount(count)}
        </Text>
      )}
      {isMain ? (
        <Text size="small" weight="bold" color={ink} maxFontSizeMultiplier={1.3}>
          {label}
        </Text>
      ) : (
        <Icon name={icon} size={26} color={ink} filled={isDone} />
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.xs,
    // All that owners have fits on a small phone.
    minWidth: 40,
    minHeight: touch + space.s,
    paddingHorizontal: space.xs,
    borderRadius: radius.round,
  },
  main: { minHeight: touch, marginHorizontal: space.xs, paddingHorizontal: space.m },
  disabled: { opacity: 0.4 },
});
