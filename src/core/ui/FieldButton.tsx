import { Pressable, StyleSheet, View } from 'react-native';

import { fieldBox } from './fieldBox';
import { Icon, type IconName } from './Icon';
import { space } from './scale';
import { Text } from './Text';
import { useColors } from './useColors';

type Props = {
  label: string;
  /** What is chosen, in words. */
  text: string;
  /** Stands there while nothing is chosen. */
  placeholder?: string;
  icon?: IconName;
  disabled?: boolean;
  onPress: () => void;
};

/** Looks like a `TextField`, and opens what its value is chosen from. */
export function FieldButton({ label, text, placeholder = '', icon, disabled, onPress }: Props) {
  const { colors } = useColors();
  return (
    <View style={styles.field}>
      <Text size="small" weight="medium" color="textSecondary" aria-hidden>
        {label}
      </Text>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={[label, text || placeholder].filter(Boolean).join(', ')}
        aria-disabled={disabled}
        disabled={disabled}
        onPress={onPress}
        style={({ pressed }) => [
          fieldBox,
          {
            backgroundColor: pressed ? colors.backgroundTertiary : colors.inputBackground,
            borderColor: colors.inputBorder,
          },
          disabled && styles.disabled,
        ]}
      >
        {icon && <Icon name={icon} size={20} color="textLight" />}
        <Text tinted color={text ? 'text' : 'textSecondary'} style={styles.text}>
          {text || placeholder}
        </Text>
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  field: { gap: 6 },
  text: { flex: 1, paddingVertical: space.m },
  disabled: { opacity: 0.6 },
});
