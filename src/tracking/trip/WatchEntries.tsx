import { Fragment } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { pushOnce } from '@/core/ui/pushOnce';
import { Row } from '@/core/ui/Row';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { buyNowIds, isBuying, isBuyNow } from '@/offers/watches/buyNow';
import { groupTrackingsForSheet } from '@/offers/watches/groupTrackings';
import {
  chartsForTrackings,
  hasEnoughPriceHistory,
  type PriceChart,
} from '@/offers/watches/priceCharts';
import { trackingCurrency } from '@/offers/watches/watchPrices';
import type { PriceTracking, TrackingComparisonGroup } from '@/records/priceTracking';

import { PriceTrendChart } from '../chart/PriceTrendChart';
import { listTexts } from '../list/listTexts';
import { tripWatchTexts } from './tripWatchTexts';
import { WatchRow } from './WatchRow';

type Props = { watches: PriceTracking[]; groups: TrackingComparisonGroup[] };

const hasTrend = ({ seriesList }: PriceChart) =>
  seriesList.some(({ series }) => hasEnoughPriceHistory({ price_series: series }));

/** The prices of a trip: flights, stays and cruises, each under what they have cost so far. */
export function WatchEntries({ watches, groups }: Props) {
  const entries = groupTrackingsForSheet(watches, groups);
  const charts = chartsForTrackings(watches, groups).filter(hasTrend);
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
        {chart && isFirst && <KindChart chart={chart} watch={rows[0]} />}
        {group && <GroupRow group={group} count={rows.length} />}
        {rows.map((watch) => (
          <WatchRow
            key={watch.id}
            watch={watch}
            isNow={isBuyNow(watch, best)}
            color={colorOf(watch)}
          />
        ))}
      </Fragment>
    );
  });
}

function KindChart({ chart, watch }: { chart: PriceChart; watch: PriceTracking }) {
  const t = useTexts(tripWatchTexts);
  const title = t('trip_trackings.trend_title');
  return (
    <View style={styles.chart}>
      <Text size="small" weight="medium" color="textSecondary">
        {title}
      </Text>
      <PriceTrendChart
        seriesList={chart.seriesList}
        currency={trackingCurrency(watch)}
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
