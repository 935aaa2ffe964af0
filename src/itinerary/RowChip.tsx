/*
 * Draws a small outlined pill with an icon and a single line of text. The pill hugs its words up
 * to the full width of its parent. Words that don't fit are cut on the screen, while the spoken
 * label stays whole.
 */
import { StyleSheet, View } from 'react-native';

import { Icon, type IconName } from '@/core/ui/Icon';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

type Props = {
  icon: IconName;
  text: string;
  /** Read out instead of the text. */
  label?: string;
};

/** A few words that stand out under a stop. */
export function RowChip({ icon, text, label = text }: Props) {
  const { colors } = useColors();
  return (
    <View
      style={[styles.chip, { borderColor: colors.primary, backgroundColor: colors.cardBackground }]}
    >
      <Icon name={icon} size={12} color="primary" />
      <Text
        accessibilityLabel={label}
        size="caption"
        weight="medium"
        color="primary"
        numberOfLines={1}
        style={styles.text}
      >
        {text}
      </Text>
    </View>
  );
}

/**
 * It takes both limits to cut a long text: `maxWidth` stops the pill at the edge of its parent,
 * and `flexShrink` makes the text give way beside the icon.
 */
const styles = StyleSheet.create({
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    maxWidth: '100%',
    gap: space.xs,
    marginTop: space.xs,
    paddingHorizontal: space.s,
    paddingVertical: 2,
    borderRadius: radius.round,
    borderWidth: 1,
  },
  text: { flexShrink: 1 },
});
