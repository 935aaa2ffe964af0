import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { formatPaid } from '@/core/texts/format';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Card } from '@/core/ui/Card';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { priceBreakdown } from '@/records/cardFee';

import { checkoutTexts } from './checkoutTexts';

type Props = {
  /** What is booked. */
  title: string;
  subtitle?: string;
  /** What the partner's price is called. */
  fareLabel: string;
  /** The partner's price. */
  amount: number | string;
  currency: string;
  /** Stands in place of the prices while they change. */
  waiting?: ReactNode;
  /** What else has to be paid, and to whom. */
  note?: string;
};

/** What is bought, and every part of its price before anything is paid. */
export function PriceSummary(props: Props) {
  const { title, subtitle, fareLabel, amount, currency, waiting, note } = props;
  const t = useTexts(checkoutTexts);
  const locale = useLocale();
  const { colors } = useColors();
  const money = (sum: number) => formatPaid(locale, sum, currency);
  const { base, serviceFee, total } = priceBreakdown(amount);
  return (
    <Card style={styles.card}>
      <View>
        <Text size="title" weight="bold" heading>
          {title}
        </Text>
        {!!subtitle && (
          <Text size="small" color="textSecondary">
            {subtitle}
          </Text>
        )}
      </View>
      {waiting || (
        <>
          <PriceRow label={fareLabel} amount={money(base)} />
          <PriceRow label={t('checkout.service_fee')} amount={money(serviceFee)} />
          <View style={[styles.total, { borderTopColor: colors.separator }]}>
            <PriceRow isTotal label={t('checkout.total')} amount={money(total)} />
          </View>
        </>
      )}
      {!!note && (
        <Text size="small" color="textSecondary">
          {note}
        </Text>
      )}
    </Card>
  );
}

type RowProps = { label: string; amount: string; isTotal?: boolean };

export function PriceRow({ label, amount, isTotal = false }: RowProps) {
  const weight = isTotal ? 'bold' : 'regular';
  return (
    <View accessible style={styles.row}>
      <Text weight={weight} color={isTotal ? 'text' : 'textSecondary'} style={styles.label}>
        {label}
      </Text>
      <Text weight={weight}>{amount}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  card: { gap: space.s },
  row: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', gap: space.s },
  label: { flexShrink: 1 },
  total: { borderTopWidth: StyleSheet.hairlineWidth, paddingTop: space.s },
});
