import { Pressable, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';

import { Icon, type IconName } from './Icon';
import { radius, space } from './scale';
import { Text } from './Text';
import { useColors } from './useColors';

type Props = {
  title: string;
  /** Read out in place of the title: what a press does, where the title is shorter. */
  label?: string;
  onPress: () => void;
  /** Left out, the chip is a plain shortcut; given, it is something that is on or off. */
  selected?: boolean;
  /** "radio" where only one of a row can be on. */
  role?: 'checkbox' | 'radio';
  icon?: IconName;
  disabled?: boolean;
  /** Among others below a text. */
  small?: boolean;
  style?: StyleProp<ViewStyle>;
  testID?: string;
};

export function Chip({
  title,
  label = title,
  onPress,
  selected,
  role = 'checkbox',
  icon,
  disabled,
  small,
  style,
  testID,
}: Props) {
  const { colors } = useColors();
  const ink = selected ? 'primary' : 'text';
  return (
    <Pressable
      accessibilityRole={selected === undefined ? 'button' : role}
      accessibilityLabel={label}
      aria-checked={selected}
      aria-disabled={disabled}
      disabled={disabled}
      hitSlop={4}
      onPress={onPress}
      testID={testID}
      style={({ pressed }) => [
        styles.chip,
        small && styles.small,
        {
          backgroundColor: selected ? colors.primaryLight : colors.cardBackground,
          borderColor: selected ? colors.primary : colors.border,
        },
        pressed && { backgroundColor: colors.buttonSecondaryPressed },
        disabled && styles.disabled,
        style,
      ]}
    >
      {icon && <Icon name={icon} size={small ? 16 : 18} color={ink} />}
      <Text tinted={selected} size="small" weight="medium" color={ink} style={styles.title}>
        {title}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    maxWidth: '100%',
    minHeight: 40,
    paddingHorizontal: space.l,
    paddingVertical: space.s,
    borderRadius: radius.round,
    borderWidth: 1,
  },
  small: { minHeight: 36, paddingHorizontal: space.m, paddingVertical: space.xs },
  title: { flexShrink: 1 },
  disabled: { opacity: 0.45 },
});
