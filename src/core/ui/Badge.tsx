/*
 * Draws a short text or number in a small rounded pill. The kind picks a pair of theme colour
 * names, which are turned into real colours at drawing, so a badge follows the theme.
 */
import { StyleSheet, View } from 'react-native';

import { radius } from './scale';
import { Text } from './Text';
import type { ColorName } from './themeColors';
import { useColors } from './useColors';

/**
 * The order counts: ground first, ink second. `satisfies` checks the colour names yet keeps the
 * keys exact, so a kind added here is at once allowed in `Props`.
 */
const looks = {
  plain: ['tapbackBackground', 'textSecondary'],
  strong: ['primary', 'buttonText'],
  info: ['primaryLight', 'primary'],
  success: ['successBackground', 'text'],
  warning: ['warningBackground', 'warningText'],
  error: ['errorBackground', 'errorText'],
} satisfies Record<string, [fill: ColorName, ink: ColorName]>;

type Props = { text: string | number; kind?: keyof typeof looks };

/** A count or a word about the thing beside it. */
export function Badge({ text, kind = 'plain' }: Props) {
  const { colors } = useColors();
  const [fill, ink] = looks[kind];
  return (
    <View style={[styles.badge, { backgroundColor: colors[fill] }]}>
      <Text tinted size="caption" weight="bold" color={ink} align="center">
        {text}
      </Text>
    </View>
  );
}

/**
 * The least width keeps a single digit from shrinking to a sliver; longer texts widen the pill.
 */
const styles = StyleSheet.create({
  badge: { minWidth: 24, paddingVertical: 3, paddingHorizontal: 8, borderRadius: radius.round },
});
