/*
 * Puts a title above a card and wraps the children one by one, so that the lines between them
 * belong to the section and the rows need not know their place.
 */
import { Children, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Card } from '@/core/ui/Card';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

/** Rows that belong together, with lines between them. */
export function ProfileSection({ title, children }: { title: string; children: ReactNode }) {
  const { colors } = useColors();
  // `toArray` drops null and booleans, so a row left out by a condition leaves no stray line:
  // three children with a false one in the middle give two rows and one line.
  return (
    <View style={styles.section}>
      <Text heading size="small" weight="bold" color="textSecondary" style={styles.title}>
        {title}
      </Text>
      <Card padded={false}>
        {Children.toArray(children).map((row, index) => (
          <View
            key={index}
            style={index > 0 && [styles.ruled, { borderTopColor: colors.separator }]}
          >
            {row}
          </View>
        ))}
      </Card>
    </View>
  );
}

const styles = StyleSheet.create({
  section: { gap: space.s },
  title: { paddingHorizontal: space.s },
  ruled: { borderTopWidth: StyleSheet.hairlineWidth },
});
