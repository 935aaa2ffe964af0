import { StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { isSeaDay, shortPortName } from '@/offers/cruises/sailingWords';
import type { CruiseOfferSummary } from '@/records/priceTracking';
import { atSeaTexts } from '@/trips/words/atSeaTexts';

import { offerTexts } from './offerTexts';

type Ports = NonNullable<CruiseOfferSummary['ports']>;

/** Day by day, where a ship is. */
export function PortsOfCall({ ports }: { ports: Ports }) {
  const t = useTexts(offerTexts, atSeaTexts, commonTexts);
  const { colors } = useColors();
  return (
    <View style={styles.part}>
      <Text size="title" weight="bold" heading>
        {t('cruise.itinerary')}
      </Text>
      {ports.map(({ day, name }, i) => {
        const atSea = isSeaDay(name);
        return (
          <View key={i} accessible style={styles.day}>
            <Text size="small" color="textSecondary" style={styles.number}>
              {day ? t('trip.day_count', { current: day }) : ''}
            </Text>
            <View
              style={[styles.dot, { backgroundColor: atSea ? colors.inputBorder : colors.primary }]}
            />
            <Text numberOfLines={1} color={atSea ? 'textSecondary' : 'text'} style={styles.name}>
              {atSea ? t('at_sea.badge') : shortPortName(name)}
            </Text>
          </View>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  part: { gap: space.s },
  day: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  number: { minWidth: 56 },
  dot: { width: 8, height: 8, borderRadius: radius.round },
  name: { flex: 1 },
});
