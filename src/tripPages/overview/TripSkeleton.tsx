import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { space } from '@/core/ui/scale';
import { Skeleton, SkeletonList } from '@/core/ui/Skeleton';
import { MAP_CORNER, MAP_HEIGHT } from '@/maps/view/mapHeight';

import { useCoverHeight } from './blocks/TripHeader';
import type { Overview } from './overview.types';
import { overviewTexts } from './overviewTexts';

/** A trip on its way. Its picture, its map and its days then appear where they are expected. */
export function TripSkeleton({ isUnderBar, isWide }: Pick<Overview, 'isUnderBar' | 'isWide'>) {
  const t = useTexts(overviewTexts);
  return (
    <View
      accessibilityRole="progressbar"
      accessibilityLabel={t('trip.loading_your_trip')}
      style={styles.columns}
    >
      {isWide && <Skeleton height="100%" radius={0} style={styles.fill} />}
      <View style={styles.fill}>
        <Skeleton height={useCoverHeight(isUnderBar)} radius={0} />
        <View style={styles.page}>
          {!isWide && <Skeleton height={MAP_HEIGHT} radius={MAP_CORNER} />}
          <SkeletonList rows={isWide ? 5 : 2} />
        </View>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  columns: { flex: 1, flexDirection: 'row', overflow: 'hidden' },
  page: { padding: space.l, paddingTop: space.xl, gap: space.xl },
});
