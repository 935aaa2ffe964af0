/*
 * Draws one pin icon as a button that hands its key to onPick. The same component serves as a
 * plain button or as one option of a choice, depending on whether selected is given at all.
 */
import { Pressable, StyleSheet, Text as SystemText } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { type PinIcon, pinIconTexts } from '@/trips/words/pinIcons';

interface Props {
  icon: PinIcon;
  /** Its name stands under it. */
  named?: boolean;
  /** Given, it is one of several that stay to be chosen from. */
  selected?: boolean;
  onPick: (key: string) => void;
}

/** A picture that a pin can have. */
export function PinIconButton({ icon: { key, emoji }, named = false, selected, onPick }: Props) {
  const t = useTexts(pinIconTexts);
  const { colors } = useColors();
  // Read out even when it isn't drawn, as an emoji alone is a poor label.
  const name = t(`map_pin_icon.${key}`);
  // Undefined and false differ: undefined makes a button, while false makes a radio that isn't
  // checked. Pressed and selected share a background, and the border marks the selected one.
  return (
    <Pressable
      accessibilityRole={selected === undefined ? 'button' : 'radio'}
      accessibilityLabel={name}
      aria-checked={selected}
      onPress={() => onPick(key)}
      style={({ pressed }) => [
        styles.cell,
        named && styles.named,
        { backgroundColor: pressed || selected ? colors.primaryLight : colors.backgroundTertiary },
        selected && { borderWidth: 2, borderColor: colors.primary },
      ]}
    >
      <SystemText allowFontScaling={false} style={styles.emoji}>
        {emoji}
      </SystemText>
      {named && (
        <Text size="caption" tinted numberOfLines={1} maxFontSizeMultiplier={1.3}>
          {name}
        </Text>
      )}
    </Pressable>
  );
}

/**
 * The named size comes later in the style list and so replaces the 52 by 52 of the cell.
 * NewPinForm counts on that 52 when it works out the width and height of its rails.
 */
const styles = StyleSheet.create({
  cell: {
    width: 52,
    height: 52,
    borderRadius: radius.m,
    alignItems: 'center',
    justifyContent: 'center',
  },
  named: { width: 100, height: 72, paddingHorizontal: space.xs },
  emoji: { fontSize: 28, lineHeight: 36 },
});
