/*
 * Holds the place of a map while its code loads, with the same default height and corners as the
 * card, so the page does not jump when the map comes.
 */
import { StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { Skeleton } from '@/core/ui/Skeleton';

import { MAP_CORNER, MAP_HEIGHT } from './mapHeight';

/** The quiet place of a map on its way. */
export function MapSkeleton({ height = MAP_HEIGHT }: { height?: number | 'fill' }) {
  const t = useTexts(commonTexts);
  // A map that fills its parent has no rounded corners, hence the radius of 0.
  return (
    <View
      accessibilityRole="progressbar"
      accessibilityLabel={t('common.loading')}
      style={height === 'fill' ? styles.fill : { height }}
    >
      <Skeleton height="100%" radius={height === 'fill' ? 0 : MAP_CORNER} />
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
