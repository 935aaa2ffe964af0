import { StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { IconButton } from '@/core/ui/IconButton';
import { pushOnce } from '@/core/ui/pushOnce';
import { Row, type RowProps } from '@/core/ui/Row';
import { radius, space } from '@/core/ui/scale';
import { useColors } from '@/core/ui/useColors';
import { formatChipUnitPrice } from '@/offers/trackings/priceWords';
import { seriesInks } from '@/offers/trackings/seriesColors';
import { KIND_ICONS } from '@/offers/trackings/trackingKinds';
import { trackingRow } from '@/offers/trackings/trackingRow';
import type { PriceTracking } from '@/records/priceTracking';

import { askToStop } from '../list/askToStop';
import { trackingTexts } from '../list/trackingTexts';

type Props = {
  tracking: PriceTracking;
  /** Now is a good time to book it. */
  isNow: boolean;
  /** Of its line in a chart that has several. */
  color?: string;
  /** Opens the form in which it gets another destination. */
  onFix?: () => void;
};

/** One price of a trip in a line: a press opens all that is known of it. */
export function TrackingLine({ tracking, isNow, color, onFix }: Props) {
  const t = useTexts(trackingTexts, commonTexts);
  const locale = useLocale();
  const { isDarkMode } = useColors();
  const { title, dates, party, pin, price, drop, issue } = trackingRow(locale, tracking);
  const stop = t('flight_tracking.stop');

  function note(): RowProps['note'] {
    if (issue) return { text: issue.message, color: 'errorText' };
    if (tracking.outdated) return { text: t('price_tracking.outdated') };
    if (isNow)
      return { text: t('flight_tracking.buy_now'), icon: 'check-circle', color: 'priceLowest' };
    if (!drop) return undefined;
    const text = t('flight_tracking.below_start', { percent: drop });
    return { text, icon: 'trending-down', color: 'priceLowest' };
  }

  return (
    <View style={styles.line}>
      <View style={styles.row}>
        <Row
          icon={KIND_ICONS[tracking.kind]}
          leading={
            color && (
              <View
                style={[styles.mark, { backgroundColor: seriesInks(color, isDarkMode).color }]}
              />
            )
          }
          title={title}
          text={[dates, party, pin].filter(Boolean).join(' · ')}
          value={formatChipUnitPrice(locale, tracking) || price}
          note={note()}
          onPress={() => void pushOnce(`/search/price-tracking/${tracking.id}`)}
        />
        {issue?.isFixable && onFix && (
          <View style={styles.fix}>
            <Button
              small
              kind="secondary"
              title={t('trip_trackings.fix_destination')}
              onPress={onFix}
            />
          </View>
        )}
      </View>
      <IconButton
        icon="close"
        size={18}
        color="textSecondary"
        label={t('common.labelled', { label: stop, text: title })}
        onPress={() => askToStop(tracking)}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', paddingEnd: space.xs },
  row: { flex: 1 },
  fix: { alignItems: 'flex-start', paddingHorizontal: space.l, paddingBottom: space.m },
  mark: { width: 8, height: 8, borderRadius: radius.round },
});
