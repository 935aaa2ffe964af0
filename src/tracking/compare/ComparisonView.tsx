import { StyleSheet, View } from 'react-native';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Card } from '@/core/ui/Card';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { seriesColor, seriesInks } from '@/offers/trackings/seriesColors';
import type { TrackingComparisonGroup } from '@/records/priceTracking';

import { PriceTrendChart } from '../chart/PriceTrendChart';
import { BuySuggestionCard } from '../detail/BuySuggestionCard';
import { listTexts } from '../list/listTexts';
import { type ComparedFlight, comparedFlight } from './comparedFlight';
import { ComparedFlightRow } from './ComparedFlightRow';
import { comparisonTexts } from './comparisonTexts';

/** Tracked flights of one route, in one chart and line by line. */
export function ComparisonView({ group }: { group: TrackingComparisonGroup }) {
  const t = useTexts(comparisonTexts, listTexts);
  const locale = useLocale();
  const { colors, isDarkMode } = useColors();
  const flights = group.trackings.map((member) => comparedFlight(locale, group, member));
  const count = flights.length;
  const best = flights.find(({ tracking }) => tracking.id === group.best_tracking_id) ?? flights[0];
  // Amounts for others, or in other money, would show drops on one scale that never were.
  const isOnScale = ({ unit, currency }: ComparedFlight) =>
    unit === best?.unit && currency === best.currency;
  return (
    <>
      <View>
        <Text heading size="large" weight="bold">
          {group.label}
        </Text>
        <Text color="textSecondary">{t('tracking_comparison.watches_on_route', { count })}</Text>
      </View>
      <BuySuggestionCard suggestion={group.recommendation} />
      <Card>
        <View style={styles.title}>
          <Text size="small" weight="bold" style={styles.words}>
            {t('tracking_comparison.trend_all')}
          </Text>
          {!!best?.unit && (
            <Text size="caption" color="textSecondary">
              {best.unit}
            </Text>
          )}
        </View>
        <PriceTrendChart
          name={t('tracking_comparison.chart_label')}
          currency={best?.currency}
          seriesList={flights.map((flight, i) => ({
            id: flight.tracking.id,
            label: flight.dates,
            series: isOnScale(flight) ? flight.series : [],
            color: seriesColor(i),
          }))}
        />
        {flights.map((flight, i) => (
          <View
            key={flight.tracking.id}
            style={[styles.flight, { borderTopColor: colors.separator }, !i && styles.first]}
          >
            <ComparedFlightRow
              flight={flight}
              color={seriesInks(seriesColor(i), isDarkMode).color}
              isBest={flight.tracking.id === group.best_tracking_id}
            />
          </View>
        ))}
      </Card>
    </>
  );
}

const styles = StyleSheet.create({
  title: { flexDirection: 'row', alignItems: 'baseline', gap: space.m, marginBottom: space.s },
  words: { flex: 1 },
  flight: { borderTopWidth: StyleSheet.hairlineWidth },
  first: { borderTopWidth: 0 },
});
