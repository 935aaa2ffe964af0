import { Pressable, StyleSheet, View } from 'react-native';

import { formatNumber } from '@/core/texts/format';
import { isolated } from '@/core/texts/isolated';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Badge } from '@/core/ui/Badge';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import type { AgencyPackage } from '@/records/agencyPackage';

import { agencyTexts } from '../client/agencyTexts';
import { formatDepartureDate } from '../client/agencyWords';
import { flightsLine } from '../client/flightsLine';
import { packageTexts } from '../client/packageTexts';
import { differenceText } from './differences';
import { TourCover } from './TourCover';
import { tourPrice } from './tourPrice';
import { tourTexts } from './tourTexts';

interface Props {
  tour: AgencyPackage;
  /** Off where the tour is among those that fit: what its price is made of is still said. */
  showDifferences?: boolean;
  onPress: () => void;
}

/** A tour in a list, with all that helps to choose among them. */
export function TourRow({ tour, showDifferences = true, onPress }: Props) {
  const t = useTexts(tourTexts, packageTexts, agencyTexts);
  const locale = useLocale();
  const { colors } = useColors();
  const { title, agency, departure, differences } = tour;
  const facts = [
    agency.name,
    agency.rating && `${formatNumber(locale, agency.rating, 1)} ★`,
    agency.reply_hours && t('package_search.reply_hours', { hours: agency.reply_hours }),
  ];
  const start = departure && [
    formatDepartureDate(locale, departure.start_date),
    t('package_search.seats_left', { count: departure.seats_left }),
  ];
  const line = (parts: (string | number | null | undefined)[]) =>
    parts.flatMap((part) => (part ? isolated(String(part)) : [])).join(' · ');
  const lines = [line(facts), start && line(start), flightsLine(packageTexts.t, tour)];
  const { chip, price, note, refusal } = tourPrice(tour);
  const shown = (differences ?? [])
    .filter((code) => showDifferences || code === 'no_child_price')
    .map((code) => differenceText(locale, code, tour));
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={[title, ...lines, chip, price, note, refusal, ...shown]
        .filter(Boolean)
        .join(', ')}
      onPress={onPress}
      style={({ pressed }) => [
        styles.row,
        pressed && { backgroundColor: colors.backgroundTertiary },
      ]}
    >
      <TourCover tour={tour} style={styles.cover} />
      <View style={styles.words}>
        <Text weight="bold" numberOfLines={2}>
          {title}
        </Text>
        {lines.map(
          (text, i) =>
            !!text && (
              <Text key={i} size="small" color="textSecondary">
                {text}
              </Text>
            ),
        )}
        {!!price && (
          <Text size={note === undefined ? 'small' : 'body'} weight="medium">
            {price}
          </Text>
        )}
        {!!note && (
          <Text size="caption" color="textSecondary">
            {note}
          </Text>
        )}
        {!!refusal && (
          <Text size="small" color="warningText">
            {refusal}
          </Text>
        )}
        <View style={styles.marks}>
          {!!chip && <Badge kind="info" text={chip} />}
          {shown.map((text) => (
            <Badge key={text} kind="warning" text={text} />
          ))}
        </View>
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.m, padding: space.m },
  cover: { width: 84, height: 84, borderRadius: radius.m },
  words: { flex: 1, gap: space.xs },
  marks: { alignItems: 'flex-start', gap: space.xs },
});
