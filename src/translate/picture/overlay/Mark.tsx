/*
 * Draws a small rounded label from an icon and a text. Its kind picks a row of colour names from
 * one table; fill and edge are looked up in the current theme, while the ink goes by name to the
 * icon and the text.
 */
import { StyleSheet, View } from 'react-native';

import { Icon, type IconName } from '@/core/ui/Icon';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

/**
 * Fill, ink and edge, in the order in which Mark takes them apart. An undefined edge draws no
 * border, so info has none and warning has one.
 */
const looks = {
  info: ['primaryLight', 'primary', undefined],
  warning: ['warningBackground', 'warningText', 'warning'],
} as const;

type Props = { icon: IconName; text: string; kind: keyof typeof looks };

/** A few words about a photo or a row, only as wide as they are. */
export function Mark({ icon, text, kind }: Props) {
  const { colors } = useColors();
  const [fill, ink, edge] = looks[kind];
  return (
    <View
      style={[
        styles.mark,
        { backgroundColor: colors[fill] },
        edge && { borderWidth: 1, borderColor: colors[edge] },
      ]}
    >
      <Icon name={icon} size={14} color={ink} />
      <Text tinted size="caption" weight="medium" color={ink} style={styles.text}>
        {text}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  mark: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    gap: space.xs,
    paddingVertical: 3,
    paddingHorizontal: space.s,
    borderRadius: radius.round,
  },
  text: { flexShrink: 1 },
});
