/*
 * Draws a bordered tag with an icon and at most two lines of text, coloured by tone. As a polite
 * live region it lets a screen reader announce new text without cutting off what is being read.
 */
import { StyleSheet, View } from 'react-native';

import { Icon } from '@/core/ui/Icon';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

type Props = { text: string; tone: 'info' | 'error' };

/** One line above the field: what has just happened. */
export function ComposerStatus({ text, tone }: Props) {
  const { colors } = useColors();
  // The tone is also used as the icon's name, so a new tone needs an icon called the same.
  const ink = tone === 'info' ? 'textSecondary' : 'errorText';
  const look = { backgroundColor: colors.cardBackground, borderColor: colors.border };
  return (
    <View aria-live="polite" style={[styles.tag, look]}>
      <Icon name={tone} size={16} color={ink} />
      <Text
        size="small"
        color={ink}
        numberOfLines={2}
        maxFontSizeMultiplier={1.4}
        style={styles.words}
      >
        {text}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  tag: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    maxWidth: '100%',
    gap: space.s,
    paddingHorizontal: space.m,
    paddingVertical: space.s,
    borderWidth: 1,
    borderRadius: radius.m,
  },
  words: { flexShrink: 1 },
});
