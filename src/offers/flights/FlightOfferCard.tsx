/*
 * Shows a flight offer as a card: flight numbers of the way out and the price on top, then a
 * FlightWay for each direction, then whatever the caller adds as children. Only the first two
 * itineraries are read, as the way out and the way back. The offer carries the price for
 * everybody, and the share of one traveller is worked out here.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { formatMoney } from '@/core/texts/format';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Beside } from '@/core/ui/Beside';
import { Card } from '@/core/ui/Card';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type { FlightOffer } from '@/records/flightOffer';

import { priceTexts } from '../prices/priceTexts';
import { flightTexts } from './flightTexts';
import { FlightWay } from './FlightWay';

type Props = {
  offer: FlightOffer;
  /** Among whom the price is shared. */
  travellers?: number;
  /** What can be done with it: below, as wide as the card. */
  children?: ReactNode;
  testID?: string;
};

/**
 * The total is divided by travellers, so it has to be at least 1: a total of 240 for 2 shows 120
 * per person. Left out, it is 1 and the share equals the total.
 */
export function FlightOfferCard({ offer, travellers = 1, children, testID }: Props) {
  const t = useTexts(flightTexts, priceTexts);
  const locale = useLocale();
  const { total, currency } = offer.price;
  const money = (amount: number) => formatMoney(locale, amount, currency, 'auto');
  const [out, back] = offer.itineraries;
  // FlightWay reads the first and last segment unchecked, so a way without segments must not reach
  // it. Without a way out there is no card at all; without a way back only that row is missing.
  if (!out?.segments.length) return null;
  // The no-break space keeps a carrier and its number together, so a line can end only between two
  // flights.
  return (
    <Card style={styles.card} testID={testID}>
      <Beside
        style={styles.head}
        words={
          <Text size="small" color="textSecondary" numberOfLines={2}>
            {out.segments
              .map(({ carrierCode, number }) => `${carrierCode}\u00a0${number}`)
              .join(' • ')}
          </Text>
        }
      >
        <View style={styles.prices}>
          <View style={styles.price}>
            <Text size="title" weight="bold">
              {money(total / travellers)}
            </Text>
            <Text size="caption" color="textSecondary">
              {t('price.per_person')}
            </Text>
          </View>
          <Text size="caption" color="textSecondary">
            {t('price.total_without_taxes', { price: money(total) })}
          </Text>
        </View>
      </Beside>
      <FlightWay itinerary={out} label={t('flight.leg_out')} />
      {!!back?.segments.length && <FlightWay itinerary={back} label={t('flight.leg_back')} />}
      {children}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: space.m },
  head: { alignItems: 'baseline' },
  prices: { alignItems: 'flex-end' },
  price: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'flex-end',
    alignItems: 'baseline',
    columnGap: space.xs,
  },
});
