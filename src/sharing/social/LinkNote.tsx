import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';

/** Who can open a link, and what its owner can do about that. */
export const LinkNote = ({ text, children }: { text: string; children?: ReactNode }) => (
  <View style={styles.note}>
    <Text size="small" color="textSecondary" align="center">
      {text}
    </Text>
    {children}
  </View>
);

const styles = StyleSheet.create({ note: { alignItems: 'center', gap: space.xs } });
