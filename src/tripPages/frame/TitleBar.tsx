import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { BackButton } from '@/core/ui/Screen';
import { space, touch } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

export const TITLE_BAR_HEIGHT = 56;
/** More than two lines of a small phone hold in the usual size. */
const LONG = 24;

type Props = {
  title: string;
  /** Lies over the page: "clear" without a ground of its own, for a picture beneath it. */
  over?: 'plain' | 'clear';
  /** Stands in a column, below the screen's own head. */
  embedded?: boolean;
  /** Goes elsewhere than to the screen before. */
  onBack?: () => void;
  actions?: ReactNode;
};

/** The title row of a trip and of its days. */
export function TitleBar({ title, over, embedded = false, onBack, actions }: Props) {
  const { colors } = useColors();
  const insets = useSafeAreaInsets();
  const paddingTop = embedded ? 0 : insets.top;
  const clear = over === 'clear';
  return (
    <View
      style={[
        styles.bar,
        over && styles.over,
        { paddingTop, height: paddingTop + TITLE_BAR_HEIGHT },
        !clear && { backgroundColor: colors.cardBackground, borderBottomColor: colors.separator },
      ]}
    >
      <BackButton kind={clear ? 'floating' : 'plain'} onPress={onBack ?? true} />
      <Text
        size={title.length > LONG ? 'small' : 'body'}
        weight="bold"
        align="center"
        numberOfLines={2}
        maxFontSizeMultiplier={1.3}
        style={styles.title}
      >
        {clear ? '' : title}
      </Text>
      <View style={styles.actions}>{actions}</View>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    paddingHorizontal: space.m,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: 'transparent',
    pointerEvents: 'box-none',
  },
  over: { position: 'absolute', top: 0, start: 0, end: 0, zIndex: 1 },
  // Two lines of a long name fit.
  title: { flex: 1, lineHeight: 20 },
  // As wide as the back button, so that the title stays in the middle.
  actions: { flexDirection: 'row', minWidth: touch, justifyContent: 'flex-end' },
});
