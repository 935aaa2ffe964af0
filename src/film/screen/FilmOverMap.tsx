import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { space } from '@/core/ui/scale';
import type { Insets } from '@/platform/map/map.types';

interface Props {
  stage: (covered: Insets) => ReactNode;
  top: ReactNode;
  foot: ReactNode;
  /** The foot has become low for good. */
  isLow?: boolean;
}

/** A film that fills the window, with what is said of it above and below. */
export function FilmOverMap({ stage, top, foot, isLow = false }: Props) {
  const { left, right, ...safe } = useSafeAreaInsets();
  const [head, setHead] = useState(0);
  const [base, setBase] = useState({ now: 0, most: 0 });
  const sides = { paddingLeft: left + space.m, paddingRight: right + space.m };
  // Some stops have more to show than others, and the map doesn't move with each of them.
  const bottom = isLow ? base.now : base.most;
  return (
    <View style={styles.fill}>
      {stage({ top: head, bottom: bottom + space.m, left, right })}
      <View
        style={[styles.bar, sides, { top: 0, paddingTop: safe.top + space.s }]}
        onLayout={({ nativeEvent }) => setHead(nativeEvent.layout.height)}
      >
        {top}
      </View>
      <View
        style={[styles.bar, sides, { bottom: 0, paddingBottom: safe.bottom + space.m }]}
        onLayout={({ nativeEvent: { layout } }) =>
          setBase(({ most }) => ({ now: layout.height, most: Math.max(most, layout.height) }))
        }
      >
        {foot}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  bar: { position: 'absolute', start: 0, end: 0, gap: space.m, pointerEvents: 'box-none' },
});
