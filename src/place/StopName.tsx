/*
 * Puts a badge before the name of a stop: the one for tonight if the place has `tonight`, else its
 * number in the colour for its index and the count of stops. A stop without a place shows its name
 * alone.
 */
import { StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { RouteBadge, TonightBadge } from '@/itinerary/RouteBadge';
import { stayTexts } from '@/itinerary/stayTexts';
import { getMarkerColor } from '@/maps/view/getMarkerColor';
import { stayOf } from '@/trips/facts/dayStay';

import type { ShownStop } from './shownStop';

/** The name of a stop beside the badge that it has on the map: the heading of its card. */
export function StopName({ stop, place }: ShownStop) {
  const t = useTexts(stayTexts, commonTexts);
  const name = stop.name ?? '';
  // For screen readers, which get the row as one heading: number 3 is read as "3. " and the name.
  // Tonight's stay is announced by its own label in place of a number.
  const numbered = place ? `${place.number}. ${name}` : name;
  return (
    <View
      accessible
      accessibilityRole="header"
      accessibilityLabel={
        place?.tonight ? t('common.labelled', { label: t('stay.tonight'), text: name }) : numbered
      }
      style={styles.line}
    >
      {place?.tonight && <TonightBadge located={stayOf(place.tonight)?.located !== false} />}
      {place && !place.tonight && (
        <RouteBadge fill={getMarkerColor(place.index, place.count)} number={place.number} />
      )}
      <Text weight="bold" style={styles.name}>
        {name}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  name: { flex: 1, minWidth: 0 },
});
