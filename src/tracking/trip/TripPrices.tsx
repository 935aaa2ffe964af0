import { Pressable, StyleSheet, View } from 'react-native';

import { formatPercent } from '@/core/texts/format';
import { commonTexts } from '@/core/texts/commonTexts';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { firstRows } from '@/core/tools/firstRows';
import { Icon } from '@/core/ui/Icon';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { formatChipUnitPrice } from '@/offers/trackings/priceWords';
import { chipsInTrip, type TrackingChip } from '@/offers/trackings/trackingChips';
import { KIND_ICONS } from '@/offers/trackings/trackingKinds';
import type { TripListItem } from '@/records/trip';

import { trackingTexts } from '../list/trackingTexts';
import { sheetTexts } from '../sheet/sheetTexts';
import { tripTrackingTexts } from './tripTrackingTexts';

const MOST = 3;

type Props = {
  trip: Pick<TripListItem, 'price_trackings' | 'price_trackings_stale'>;
  onPress: () => void;
};

/**
 * The prices that are tracked for a trip, in a few lines. A press tells all of them. Those of a trip
 * that has changed since are none for it.
 */
export function TripPrices({ trip, onPress }: Props) {
  const t = useTexts(tripTrackingTexts, sheetTexts, trackingTexts, commonTexts);
  const locale = useLocale();
  const { colors } = useColors();
  const chips = chipsInTrip(locale, trip);
  if (!chips.length) return null;
  const isBehind = !!trip.price_trackings_stale;
  const newsOf = ({ buy_now: isNow, drop_pct: drop, outdated }: TrackingChip) =>
    isNow
      ? t('flight_tracking.buy_now')
      : drop && drop > 0 && !outdated
        ? `▼ ${formatPercent(locale, drop)}`
        : '';
  const shown = firstRows(chips, MOST).map((chip) => ({
    ...chip,
    price: isBehind ? '' : formatChipUnitPrice(locale, chip),
    news: isBehind ? '' : newsOf(chip),
  }));
  const more = chips.length - shown.length;
  const over = t('price_tracking.outdated');
  const text = shown.map(({ label, price, news, outdated }) =>
    [label, outdated && over, price, news].filter(Boolean).join(' '),
  );
  if (isBehind) text.push(t('trip_trackings.behind'));
  if (more > 0) text.push(t('trip_trackings.more_count', { count: more }));
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={t('common.labelled', {
        label: t('trip_trackings.title'),
        text: text.join(', '),
      })}
      onPress={onPress}
      style={({ pressed }) => [
        styles.prices,
        { backgroundColor: pressed ? colors.buttonSecondaryPressed : colors.backgroundTertiary },
      ]}
    >
      {shown.map(({ id, kind, label, price, news, outdated }) => (
        <View key={id} style={[styles.line, outdated && styles.outdated]}>
          <Icon name={KIND_ICONS[kind]} size={16} color="textSecondary" />
          <View style={styles.label}>
            <Text size="small" numberOfLines={1}>
              {label}
            </Text>
            {outdated && <Text size="caption">{over}</Text>}
          </View>
          {!!news && (
            <Text tinted size="caption" weight="bold" color="priceLowest">
              {news}
            </Text>
          )}
          <Text size="small" weight="medium">
            {price}
          </Text>
        </View>
      ))}
      {isBehind && (
        <Text tinted size="small" weight="medium" color="primary">
          {t('trip_trackings.behind')}
        </Text>
      )}
      {more > 0 && (
        <Text tinted size="small" weight="medium" color="primary">
          {t('trip_trackings.more_count', { count: more })}
        </Text>
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  prices: { gap: space.s, padding: space.m, borderRadius: radius.m },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  label: { flex: 1, minWidth: 0 },
  outdated: { opacity: 0.55 },
});
