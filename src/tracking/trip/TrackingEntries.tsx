import { Fragment } from 'react';
import { StyleSheet, View } from 'react-native';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { pushOnce } from '@/core/ui/pushOnce';
import { Row } from '@/core/ui/Row';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { buyNowIds, isBuying, isBuyNow } from '@/offers/trackings/buyNow';
import { groupTrackingsForSheet } from '@/offers/trackings/groupTrackings';
import {
  chartsForTrackings,
  hasEnoughPriceHistory,
  type PriceChart,
} from '@/offers/trackings/priceCharts';
import { trackingLabel } from '@/offers/trackings/trackingLabel';
import { trackingCurrency } from '@/offers/trackings/trackingPrices';
import type { PriceTracking, TrackingComparisonGroup } from '@/records/priceTracking';

import { PriceTrendChart } from '../chart/PriceTrendChart';
import { listTexts } from '../list/listTexts';
import { tripTrackingTexts } from './tripTrackingTexts';
import { TrackingLine } from './TrackingLine';

type Props = {
  trackings: PriceTracking[];
  groups: TrackingComparisonGroup[];
  /** Opens the form of a tracking. */
  onEdit?: (id: number) => void;
};

const hasTrend = ({ seriesList }: PriceChart) =>
  seriesList.some(({ series }) => hasEnoughPriceHistory({ price_series: series }));

/** The prices of a trip: flights, stays and cruises, each under what they have cost so far. */
export function TrackingEntries({ trackings, groups, onEdit }: Props) {
  const entries = groupTrackingsForSheet(trackings, groups);
  const charts = chartsForTrackings(trackings, groups).filter(hasTrend);
  const best = buyNowIds(groups);
  return entries.map(({ group, rows }, i) => {
    const { kind } = rows[0];
    const chart = charts.find((one) => one.kind === kind);
    const isFirst = entries.findIndex((entry) => entry.rows[0].kind === kind) === i;
    const colorOf = ({ id }: PriceTracking) =>
      chart && chart.seriesList.length > 1
        ? chart.seriesList.find((series) => series.id === id)?.color
        : undefined;
    return (
      <Fragment key={group?.key ?? rows[0].id}>
        {chart && isFirst && <KindChart chart={chart} />}
        {group && <GroupRow group={group} count={rows.length} />}
        {rows.map((tracking) => (
          <TrackingLine
            key={tracking.id}
            tracking={tracking}
            isNow={isBuyNow(tracking, best)}
            color={colorOf(tracking)}
            onFix={onEdit && (() => onEdit(tracking.id))}
          />
        ))}
      </Fragment>
    );
  });
}

function KindChart({ chart: { seriesList } }: { chart: PriceChart }) {
  const t = useTexts(tripTrackingTexts);
  const locale = useLocale();
  const title = t('trip_trackings.trend_title');
  return (
    <View style={styles.chart}>
      <Text size="small" weight="medium" color="textSecondary">
        {title}
      </Text>
      <PriceTrendChart
        seriesList={seriesList.map((one) => ({
          ...one,
          label: trackingLabel(locale, one.tracking),
        }))}
        currency={trackingCurrency(seriesList[0].tracking)}
        height={160}
        name={title}
      />
    </View>
  );
}

/** Flights of one route, and the way to compare them. */
function GroupRow({ group, count }: { group: TrackingComparisonGroup; count: number }) {
  const t = useTexts(listTexts);
  const { key, label, recommendation: advice } = group;
  return (
    <Row
      icon="trending-up"
      title={label}
      text={t('tracking_comparison.watches_on_route', { count })}
      note={
        advice?.reason
          ? { text: advice.reason, icon: isBuying(advice) ? 'check-circle' : 'clock' }
          : undefined
      }
      opens
      onPress={() => void pushOnce({ pathname: '/search/price-tracking/compare', params: { key } })}
    />
  );
}

const styles = StyleSheet.create({
  chart: { gap: space.s, paddingHorizontal: space.l, paddingTop: space.l },
});
