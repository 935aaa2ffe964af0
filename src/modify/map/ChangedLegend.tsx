/*
 * Draws a sample mark with its caption, as the key to the markers of changed days. The mark is
 * edged in the warning colour, the same that useDraftOnMap gives as `ring` to a marker group that
 * stands out. With `floats` the row leaves the layout and lies over the map.
 */
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

import { draftMapTexts } from './draftMapTexts';

/** Says what the markers of changed days look like, and why. */
export function ChangedLegend({ floats }: { floats: boolean }) {
  const t = useTexts(draftMapTexts);
  const { colors } = useColors();
  return (
    <View
      testID="map-preview-legend"
      style={[styles.row, floats && [styles.floating, { backgroundColor: colors.cardBackground }]]}
    >
      <View
        style={[styles.mark, { backgroundColor: colors.primary, borderColor: colors.warning }]}
      />
      <Text size="caption" color="textSecondary">
        {t('map_preview.changed_by_nuvi')}
      </Text>
    </View>
  );
}

/**
 * The radius of 7 is half of 14, which makes the mark a circle. Its border lies inside that size,
 * so 14 - 2 * 3 = 8 points of fill remain.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.s, paddingHorizontal: space.s },
  floating: {
    position: 'absolute',
    top: space.m,
    // Beside the map's own notes.
    start: 48,
    paddingVertical: space.xs,
    borderRadius: radius.round,
    boxShadow: '0px 1px 6px rgba(0, 0, 0, 0.15)',
  },
  mark: { width: 14, height: 14, borderRadius: 7, borderWidth: 3 },
});
