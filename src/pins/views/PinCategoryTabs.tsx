/*
 * Draws a row of buttons, one for each icon category, and reports the category that was pressed.
 * It keeps no state and scrolls nothing but itself; moving to the category is up to the caller.
 * The categories come from the same function that NewPinForm lists, so both show them in the same
 * order.
 */
import { Pressable, ScrollView, StyleSheet, Text as SystemText } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { radius, space, touch } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { getPinIconsByCategory, type PinIconCategory } from '@/trips/words/pinIcons';

import { pinViewTexts } from './pinViewTexts';

/** Leads to the icons of a category. */
export function PinCategoryTabs({ onPress }: { onPress: (category: PinIconCategory) => void }) {
  const t = useTexts(pinViewTexts);
  const { colors } = useColors();
  // The first icon of a category stands for the whole, so a category without icons would fail here
  // when its emoji is read.
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      style={[styles.line, { borderColor: colors.border }]}
      contentContainerStyle={styles.tabs}
    >
      {getPinIconsByCategory().map(({ category, icons: [first] }) => (
        <Pressable
          key={category}
          accessibilityRole="button"
          accessibilityLabel={t(`map_pins.category_${category}`)}
          onPress={() => onPress(category)}
          style={({ pressed }) => [
            styles.tab,
            pressed && { backgroundColor: colors.backgroundTertiary },
          ]}
        >
          <SystemText allowFontScaling={false} style={styles.emoji}>
            {first.emoji}
          </SystemText>
          <Text size="caption" color="textSecondary" maxFontSizeMultiplier={1.3}>
            {t(`map_pins.category_${category}`)}
          </Text>
        </Pressable>
      ))}
    </ScrollView>
  );
}

/**
 * A ScrollView grows and shrinks by default; both are turned off so that the row keeps its own
 * height under the form. The content may grow, which spreads the tabs over a wide screen, while on
 * a narrow one they overflow and scroll.
 */
const styles = StyleSheet.create({
  line: { flexGrow: 0, flexShrink: 0, borderTopWidth: StyleSheet.hairlineWidth },
  tabs: { flexGrow: 1, justifyContent: 'space-between', padding: space.xs },
  tab: {
    minWidth: touch,
    minHeight: touch,
    paddingHorizontal: space.s,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.s,
  },
  emoji: { fontSize: 20, lineHeight: 26 },
});
