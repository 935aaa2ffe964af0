import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { radius, space } from '@/core/ui/scale';

import { panelLook } from './panelLook';

interface Props {
  /** Read out as one. */
  label: string;
  ground?: string;
  children: ReactNode;
}

/** Hangs from the upper edge of the screen, behind the phone's clock. */
export function TopPanel({ label, ground = panelLook.ground, children }: Props) {
  const { top } = useSafeAreaInsets();
  return (
    <View
      accessible
      accessibilityRole="header"
      accessibilityLabel={label}
      style={[styles.panel, { paddingTop: top + space.m, backgroundColor: ground }]}
    >
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  panel: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.l,
    paddingHorizontal: space.l,
    paddingBottom: space.m,
    borderBottomStartRadius: radius.l,
    borderBottomEndRadius: radius.l,
  },
});
