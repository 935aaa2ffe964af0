import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { BackButton } from '@/core/ui/Screen';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

export const TITLE_BAR_HEIGHT = 56;

type Props = {
  title: string;
  /** Lies over a picture, without a ground of its own. */
  clear: boolean;
  actions?: ReactNode;
};

/** The title row of a trip: over its picture at first, and a plain one once that is scrolled away. */
export function TitleBar({ title, clear, actions }: Props) {
  const { colors } = useColors();
  const insets = useSafeAreaInsets();
  return (
    <View
      style={[
        styles.bar,
        { paddingTop: insets.top, height: insets.top + TITLE_BAR_HEIGHT },
        !clear && { backgroundColor: colors.cardBackground, borderBottomColor: colors.separator },
      ]}
    >
      <BackButton kind={clear ? 'floating' : 'plain'} />
      <Text weight="bold" align="center" numberOfLines={1} style={styles.title}>
        {clear ? '' : title}
      </Text>
      <View style={styles.actions}>{actions}</View>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    position: 'absolute',
    top: 0,
    start: 0,
    end: 0,
    zIndex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    paddingHorizontal: space.m,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: 'transparent',
    pointerEvents: 'box-none',
  },
  title: { flex: 1 },
  // As wide as the back button, so that the title stays in the middle.
  actions: { flexDirection: 'row', minWidth: 44, justifyContent: 'flex-end' },
});
