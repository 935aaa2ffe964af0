import type { RefObject } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { chosenState } from '@/core/ui/chosenState';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import type { AgencyPackage } from '@/records/agencyPackage';

import { agencyTexts } from '../../client/agencyTexts';
import { formatAgencyPrice, formatDepartureDate } from '../../client/agencyWords';
import { TourCover } from '../../packages/TourCover';

interface Props {
  tour: AgencyPackage;
  /** Given for the tour that the traveller came for: it is marked. */
  wanted?: RefObject<View | null>;
  onPress: () => void;
}

/** A tour in its agency's profile. A press asks about it. */
export function TourCard({ tour, wanted, onPress }: Props) {
  const t = useTexts(agencyTexts);
  const locale = useLocale();
  const { colors } = useColors();
  const { title, price_cents, departure } = tour;
  const start = departure
    ? t('agency_market.departs', {
        date: formatDepartureDate(locale, departure.start_date),
        count: departure.seats_left,
      })
    : t('agency_market.on_request');
  const price = t('agency_market.price_from', { price: formatAgencyPrice(price_cents) });
  const isWanted = !!wanted;
  return (
    <Pressable
      ref={wanted}
      accessibilityRole="button"
      accessibilityLabel={[title, start, price].join(', ')}
      {...(isWanted && chosenState(true))}
      onPress={onPress}
      style={({ pressed }) => [
        styles.card,
        { backgroundColor: isWanted ? colors.primaryLight : colors.cardBackground },
        pressed && styles.pressed,
      ]}
    >
      <TourCover tour={tour} style={styles.cover} />
      <View style={styles.words}>
        <Text tinted={isWanted} weight="bold">
          {title}
        </Text>
        <Text tinted={isWanted} size="small" color="textSecondary">
          {start}
        </Text>
        <Text tinted={isWanted} size="small" weight="medium">
          {price}
        </Text>
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  card: { flexDirection: 'row', borderRadius: radius.l, overflow: 'hidden' },
  pressed: { opacity: 0.85 },
  cover: { width: 104 },
  words: { flex: 1, gap: space.xs, padding: space.m },
});
