import { StyleSheet, View } from 'react-native';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { TrendChart } from '@/core/ui/charts/TrendChart';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type { ColorName } from '@/core/ui/themeColors';
import { useColors } from '@/core/ui/useColors';
import { hasEnoughPriceHistory } from '@/offers/trackings/priceCharts';
import { seriesColor, seriesInks } from '@/offers/trackings/seriesColors';
import type { PriceSeriesPoint } from '@/records/priceTracking';
import { formatDate, getLocaleForDateFormatting } from '@/trips/words/formatDate';

import { formatChartPrice } from './chartPrice';
import { drawPrices, roomBelow, roomForNow } from './drawPrices';
import { priceChartTexts } from './priceChartTexts';

export interface PriceSeries {
  id: number;
  /** Oldest first, in the money and for the party that the page shows. */
  series: PriceSeriesPoint[];
  /** Read out where there are several. */
  label?: string;
  color?: string;
  /** Now is a good time to book it. */
  highlight?: boolean;
}

type Props = {
  seriesList: PriceSeries[];
  currency?: string;
  /** Of the only series: what it cost when the tracking began. */
  initialPrice?: number | null;
  height?: number;
  /** Read out, in place of "Price trend". */
  name?: string;
};

const DAY = { weekday: 'short', month: 'short', day: 'numeric' } as const;

const averageOf = (series: PriceSeriesPoint[]): number =>
  series.reduce((sum, { price }) => sum + price, 0) / series.length;

function colorOfTrend(now: number, first: number | null | undefined): ColorName {
  if (typeof first !== 'number' || now === first) return 'primary';
  return now < first ? 'priceLowest' : 'danger';
}

/** What tracked offers have cost from day to day, and cost now. */
export function PriceTrendChart({
  seriesList,
  currency = 'USD',
  initialPrice,
  height = 200,
  name,
}: Props) {
  const t = useTexts(priceChartTexts);
  const locale = useLocale();
  const { colors, isDarkMode } = useColors();
  const formatPrice = (price: number) => formatChartPrice(locale, price, currency);
  const known = seriesList.filter(({ series }) => series.length);
  const now = known.map(({ series }) => series.at(-1)!.price);
  if (!known.length)
    return (
      <View style={[styles.none, { height, backgroundColor: colors.backgroundTertiary }]}>
        <Text tinted size="small" color="textSecondary" align="center">
          {t('flight_tracking.collecting_data')}
        </Text>
      </View>
    );

  const only = seriesList.length === 1 ? known[0] : null;
  const hasHistory = !only || hasEnoughPriceHistory({ price_series: only.series });
  const average = only && hasHistory ? averageOf(only.series) : null;
  const look = {
    colors,
    formatPrice,
    marksExtremes: hasHistory,
    average: average !== null && {
      price: average,
      text: t('flight_tracking.avg_line', { price: formatPrice(average) }),
    },
  };
  const inksOf = (color: string | undefined, i: number) =>
    only && !color
      ? { color: colors[colorOfTrend(now[0], initialPrice)] }
      : seriesInks(color ?? seriesColor(i), isDarkMode);
  return (
    <TrendChart
      name={name ?? t('flight_tracking.chart_a11y')}
      series={known.map(({ id, label, series, color, highlight }, i) => ({
        id,
        label,
        strong: highlight,
        ...inksOf(color, i),
        points: series.map(({ date, price }) => ({ day: date, value: price })),
      }))}
      frame={{
        height,
        start: 10,
        end: roomForNow(now.map(formatPrice)),
        top: 22,
        bottom: roomBelow(average !== null),
      }}
      draw={(plot) => drawPrices(plot, look)}
      formatDay={(day) => formatDate(day, DAY, getLocaleForDateFormatting(locale))}
      formatValue={formatPrice}
    />
  );
}

const styles = StyleSheet.create({
  none: { justifyContent: 'center', padding: space.l, borderRadius: radius.m },
});
