import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { formatNearDistance } from '@/maps/legs/nearness';
import { computeOffRoadLegs, type OffRoadLeg } from '@/maps/legs/offRoadLegs';

import { OnGround } from '../layerParts';
import type { MapLayer, ShownMap } from '../mapLayer.types';
import { pixelOf } from '../mapPoints';
import { mapTexts } from '../mapTexts';
import { Line, Marker } from '../surface';

/** Shorter ones lie under the marker of their stop. In points of the screen. */
const SEEN = 24;

/** The last stretch to places off the road, which the traveller finds alone. */
function OffRoadLegs({ map: { groups, segments, toPoint, zoom } }: { map: ShownMap }) {
  const { isDarkMode } = useColors();
  const isSeen = ({ from, to }: OffRoadLeg) => {
    const [start, end] = [from, to].map((point) => pixelOf(toPoint(point), zoom));
    return Math.hypot(end[0] - start[0], end[1] - start[1]) > SEEN;
  };
  const stops = groups.flatMap(({ points }) => points);
  const legs = computeOffRoadLegs(stops, segments).filter(isSeen);
  if (!legs.length) return null;
  return (
    <OnGround>
      <Line
        id="off-road"
        lines={legs.map(({ from, to }) => [toPoint(from), toPoint(to)])}
        color={isDarkMode ? '#4da3ff' : '#0066cc'}
        width={3}
        dash={[1.5, 2.5]}
      />
      {legs.map(({ key, from, labelAnchor, distanceKm }) => (
        <Marker key={key} at={toPoint(from)} anchor={labelAnchor}>
          <OffRoadLegLabel distanceKm={distanceKm} />
        </Marker>
      ))}
    </OnGround>
  );
}

function OffRoadLegLabel({ distanceKm }: { distanceKm: number }) {
  const t = useTexts(mapTexts);
  const { colors } = useColors();
  return (
    <View
      style={[
        styles.label,
        { backgroundColor: colors.cardBackground, borderColor: colors.cardBorder },
      ]}
    >
      <Text
        numberOfLines={1}
        allowFontScaling={false}
        weight="bold"
        color="primary"
        style={styles.words}
      >
        {t('pinned_place_rows.off_road', { distance: formatNearDistance(distanceKm) })}
      </Text>
    </View>
  );
}

export const offRoadLayer = {
  key: 'offRoad',
  when: ({ segments }) => segments.length > 0,
  View: OffRoadLegs,
} satisfies MapLayer;

const styles = StyleSheet.create({
  label: {
    paddingHorizontal: 6,
    paddingVertical: 2,
    borderRadius: 8,
    borderWidth: 1,
    pointerEvents: 'none',
  },
  words: { fontSize: 11, lineHeight: 15 },
});
