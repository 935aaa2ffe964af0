import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { FloatingActionBackdrop } from '@/core/ui/FloatingActionBackdrop';
import { space } from '@/core/ui/scale';
import { useTabClearance } from '@/core/ui/useLayout';

/** What floats over the foot of a page, on a fade from edge to edge. */
export function FloatingFoot({ children }: { children: ReactNode }) {
  const below = useTabClearance(space.m);
  return (
    <View style={styles.foot}>
      <FloatingActionBackdrop extendBelow={below} />
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  foot: {
    alignSelf: 'stretch',
    alignItems: 'center',
    marginHorizontal: -space.m,
    paddingHorizontal: space.m,
    pointerEvents: 'box-none',
  },
});
