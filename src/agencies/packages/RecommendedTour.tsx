import { Pressable, StyleSheet, View } from 'react-native';

import { formatNumber } from '@/core/texts/format';
import { isolated } from '@/core/texts/isolated';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Badge } from '@/core/ui/Badge';
import { Button } from '@/core/ui/Button';
import { Card } from '@/core/ui/Card';
import { pushOnce } from '@/core/ui/pushOnce';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type { AgencyPackage } from '@/records/agencyPackage';

import { agencyTexts } from '../client/agencyTexts';
import { formatAgencyPrice, formatDepartureDate } from '../client/agencyWords';
import { askRoute } from '../client/askRoute';
import { packageRoute } from '../client/packageRoute';
import { shortDifferences } from './differences';
import { pickedTexts } from './pickedTexts';
import { TourCover } from './TourCover';

type Props = {
  tour: AgencyPackage;
  /** Of the trip. */
  travelers?: number;
  onDismiss: () => void;
};

/** A tour that would suit a trip, with what is different about it. */
export function RecommendedTour({ tour, travelers, onDismiss }: Props) {
  const t = useTexts(pickedTexts, agencyTexts);
  const locale = useLocale();
  const { title, agency, departure, price_cents } = tour;
  const facts = [agency.name, agency.rating && `${formatNumber(locale, agency.rating, 1)} ★`]
    .flatMap((fact) => (fact ? isolated(fact) : []))
    .join(' · ');
  const start =
    departure &&
    t('agency_market.departs', {
      date: formatDepartureDate(locale, departure.start_date),
      count: departure.seats_left,
    });
  const price = t('agency_market.price_from', { price: formatAgencyPrice(price_cents) });
  const differences = shortDifferences(tour);
  return (
    <Card padded={false} style={styles.card}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={[title, facts, start, price, ...differences].filter(Boolean).join(', ')}
        onPress={() => pushOnce(packageRoute(tour, travelers))}
        style={({ pressed }) => [styles.tour, pressed && styles.pressed]}
      >
        <TourCover tour={tour} style={styles.cover} />
        <View style={styles.words}>
          <Text weight="bold">{title}</Text>
          <Text size="small" color="textSecondary">
            {facts}
          </Text>
          {!!start && (
            <Text size="small" color="textSecondary">
              {start}
            </Text>
          )}
          <Text size="small" weight="medium">
            {price}
          </Text>
          <View style={styles.marks}>
            {differences.map((text) => (
              <Badge key={text} text={text} />
            ))}
          </View>
        </View>
      </Pressable>
      <View style={styles.actions}>
        <Button
          small
          icon="message"
          title={t('agency_market.recommend.ask')}
          about={title}
          onPress={() => pushOnce(askRoute(tour, 'recommendation', travelers))}
        />
        <Button
          small
          kind="quiet"
          title={t('agency_market.recommend.not_interested')}
          about={title}
          onPress={onDismiss}
        />
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { flex: 1 },
  tour: { flexGrow: 1 },
  pressed: { opacity: 0.85 },
  cover: { height: 132 },
  words: { gap: space.xs, padding: space.l, paddingBottom: 0 },
  marks: { alignItems: 'flex-start', gap: space.xs, marginTop: space.xs },
  actions: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: space.s,
    padding: space.l,
    paddingTop: space.m,
  },
});
