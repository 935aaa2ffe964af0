import type { ReactNode } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

type Props = {
  /** Said while others are on their way. */
  searching: string | false;
  children: ReactNode;
};

/** The last results stay in sight until the next are there, and take no press: they are of another day. */
export function SearchingArea({ searching, children }: Props) {
  const { colors } = useColors();
  return (
    <View style={styles.area} aria-busy={!!searching}>
      <View
        pointerEvents={searching ? 'none' : 'auto'}
        style={[styles.area, !!searching && styles.old]}
      >
        {children}
      </View>
      {searching && (
        <View style={styles.cover} pointerEvents="none">
          <View
            aria-live="polite"
            style={[
              styles.sign,
              { backgroundColor: colors.cardBackground, borderColor: colors.border },
            ]}
          >
            <ActivityIndicator color={colors.primary} />
            <Text size="small" weight="medium">
              {searching}
            </Text>
          </View>
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  area: { flex: 1 },
  old: { opacity: 0.5 },
  cover: { ...StyleSheet.absoluteFill, alignItems: 'center', paddingTop: space.xxl },
  sign: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    paddingVertical: space.m,
    paddingHorizontal: space.l,
    borderWidth: 1,
    borderRadius: radius.round,
  },
});
