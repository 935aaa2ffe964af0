import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { radius, space } from '@/core/ui/scale';
import { Skeleton } from '@/core/ui/Skeleton';

import { DAY_MAP_HEIGHT } from './blocks/DayMapBlock';
import { dayTexts } from './dayTexts';

/** A day on its way: its title, its map, its stops. */
export function DaySkeleton() {
  const t = useTexts(dayTexts);
  return (
    <View
      accessibilityRole="progressbar"
      accessibilityLabel={t('trip.loading_day_details')}
      style={styles.page}
    >
      <Skeleton width="40%" />
      <Skeleton width="80%" height={30} />
      <Skeleton height={DAY_MAP_HEIGHT} radius={radius.l} />
      <Skeleton height={260} radius={radius.l} />
    </View>
  );
}

const styles = StyleSheet.create({ page: { padding: space.l, gap: space.m } });
