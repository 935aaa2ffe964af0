import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { space } from '@/core/ui/scale';
import { useTablet } from '@/core/ui/useLayout';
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
  const [base, setBase] = useState({ width: 0, now: 0, most: 0 });
  const { isLandscape } = useTablet();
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
        style={[
          styles.bar,
          isLandscape && styles.sideBySide,
          sides,
          { bottom: 0, paddingBottom: safe.bottom + space.m },
        ]}
        onLayout={({ nativeEvent }) => {
          const { width, height: now } = nativeEvent.layout;
          // A phone that was turned begins anew.
          const before = base.width === width ? base.most : 0;
          setBase({ width, now, most: Math.max(before, now) });
        }}
      >
        {foot}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  bar: { position: 'absolute', start: 0, end: 0, gap: space.m, pointerEvents: 'box-none' },
  // One above the other they would hide the way.
  sideBySide: { flexDirection: 'row', alignItems: 'flex-end' },
});
