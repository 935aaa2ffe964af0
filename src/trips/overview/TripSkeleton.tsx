/*
 * Holds the place of a trip with placeholder bars while it loads, in the spacing of a page. The
 * outer view carries the role and the label, so that a screen reader has words for what is
 * otherwise only shapes.
 */
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { radius, space } from '@/core/ui/scale';
import { Skeleton, SkeletonList } from '@/core/ui/Skeleton';

import { overviewTexts } from './overviewTexts';

/** A trip on its way: a picture, a title, its days. */
export function TripSkeleton() {
  const t = useTexts(overviewTexts);
  return (
    <View
      accessibilityRole="progressbar"
      accessibilityLabel={t('trip.loading_your_trip')}
      style={styles.page}
    >
      <Skeleton height={220} radius={radius.l} />
      <Skeleton width="70%" height={30} />
      <Skeleton width="45%" />
      <SkeletonList rows={4} />
    </View>
  );
}

const styles = StyleSheet.create({ page: { padding: space.l, gap: space.l } });
