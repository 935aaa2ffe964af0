import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { space, touch } from '@/core/ui/scale';

/** A short word in the middle of the map's foot, between its buttons. */
export const FootNote = ({ children }: { children: ReactNode }) => (
  <View style={styles.note}>{children}</View>
);

const styles = StyleSheet.create({
  note: {
    minHeight: touch,
    marginHorizontal: touch + space.s,
    justifyContent: 'center',
    pointerEvents: 'box-none',
  },
});
