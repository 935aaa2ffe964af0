/*
 * Draws a row that acts as a checkbox as a whole, with a box, optional children, two lines of
 * words and an optional value. It keeps no state: checked comes from the caller, and a press only
 * calls onPress.
 */
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { Icon } from '@/core/ui/Icon';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

type Props = {
  title: string;
  text: string;
  /** Stands at the row's end. */
  value?: string;
  /**
   * The tick changes only when the caller passes a new value after onPress.
   */
  checked: boolean;
  onPress: () => void;
  /** Between the box and the words. */
  children?: ReactNode;
};

/** One line to tick. */
export function CheckRow({ title, text, value, checked, onPress, children }: Props) {
  const { colors } = useColors();
  // The label joins what is there: "Photos", "Of all places" and "12 MB" are read as "Photos. Of
  // all places. 12 MB". Below, !!value keeps an empty string from being rendered outside a Text,
  // which React Native doesn't allow.
  return (
    <Pressable
      accessibilityRole="checkbox"
      accessibilityLabel={[title, text, value].filter(Boolean).join('. ')}
      aria-checked={checked}
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <View
        style={[
          styles.box,
          { borderColor: checked ? colors.primary : colors.textSecondary },
          checked && { backgroundColor: colors.primary },
        ]}
      >
        {checked && <Icon name="check" size={16} color="buttonText" />}
      </View>
      {children}
      <View style={styles.words}>
        <Text size="small" weight="medium">
          {title}
        </Text>
        <Text size="small" color="textSecondary">
          {text}
        </Text>
      </View>
      {!!value && (
        <Text size="small" color="textSecondary">
          {value}
        </Text>
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    minHeight: 56,
    paddingVertical: space.s,
  },
  pressed: { opacity: 0.7 },
  box: {
    width: 24,
    height: 24,
    borderRadius: 7,
    borderWidth: 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  words: { flex: 1 },
});
