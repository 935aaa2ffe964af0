import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

type Props = { title: string; subtitle?: string; right?: ReactNode; testID?: string };

/** Names the results that stand beside their form. */
export function ResultsPaneHeader({
  title,
  subtitle,
  right,
  testID = 'results-pane-header',
}: Props) {
  const { colors } = useColors();
  return (
    <View style={[styles.row, { borderBottomColor: colors.separator }]} testID={testID}>
      <View style={styles.titles}>
        <Text heading weight="bold" numberOfLines={1}>
          {title}
        </Text>
        {!!subtitle && (
          <Text size="small" color="textSecondary" numberOfLines={1}>
            {subtitle}
          </Text>
        )}
      </View>
      {right}
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingVertical: space.m,
    paddingHorizontal: space.l,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  titles: { flex: 1, minWidth: 0 },
});
