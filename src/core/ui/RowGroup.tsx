import { Children, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { useCardLook } from './Card';
import { space } from './scale';
import { Text } from './Text';
import { useColors } from './useColors';

/** Rows that belong together, with lines between them. On a screen or in a sheet. */
export function RowGroup({ title, children }: { title?: string; children: ReactNode }) {
  const { colors } = useColors();
  const look = useCardLook();
  const line = { borderColor: colors.border };
  return (
    <View style={styles.group}>
      {!!title && (
        <Text heading size="small" weight="bold" color="textSecondary" style={styles.title}>
          {title}
        </Text>
      )}
      <View style={[look, styles.rows]}>
        {Children.toArray(children).map((row, i) => (
          <View key={i} style={i > 0 && [styles.ruled, line]}>
            {row}
          </View>
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  group: { gap: space.s },
  title: { paddingHorizontal: space.s },
  rows: { overflow: 'hidden' },
  ruled: { borderTopWidth: StyleSheet.hairlineWidth },
});
