import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Card } from '@/core/ui/Card';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';

type Props = {
  title: string;
  /** What can be done with the rows. */
  actions?: ReactNode;
  /** The rows. */
  children: ReactNode;
};

/** A way in words: that of a trip, a row a day, or that of a day, a row a stop. */
export const RouteLegend = ({ title, actions, children }: Props) => (
  <Card padded={false} style={styles.card}>
    <View style={styles.header}>
      <Text heading size="title" weight="bold" style={styles.title}>
        {title}
      </Text>
      {actions}
    </View>
    {children}
  </Card>
);

const styles = StyleSheet.create({
  card: { paddingVertical: space.s },
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    paddingHorizontal: space.m,
    paddingVertical: space.s,
  },
  title: { flex: 1 },
});
