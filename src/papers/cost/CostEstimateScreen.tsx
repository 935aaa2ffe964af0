import { useState } from 'react';
import { Pressable, StyleSheet } from 'react-native';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Card } from '@/core/ui/Card';
import { carriedValue } from '@/core/ui/carry';
import { EmptyState } from '@/core/ui/EmptyState';
import { Icon, type IconName } from '@/core/ui/Icon';
import { RichText } from '@/core/ui/RichText';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import { space, touch } from '@/core/ui/scale';
import { Screen } from '@/core/ui/Screen';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import type { CostEstimate } from '@/records/tripReports';

import { formatPerPerson, formatRange, totalRange } from './costRange';
import { costTexts } from './costTexts';

const PARTS = {
  flight: 'plane',
  hotel: 'hotel',
  transportation: 'tram',
  activity: 'ticket',
  restaurant: 'restaurant',
} as const satisfies Record<string, IconName>;

/** What a trip is likely to cost, and what that is made of. */
export function CostEstimateScreen({ carriedAs }: { carriedAs: string | undefined }) {
  const t = useTexts(costTexts);
  const [estimate] = useState(() => carriedValue<CostEstimate>(carriedAs));
  return (
    <Screen back title={t('cost_estimate.title')} contentStyle={styles.page}>
      {estimate ? (
        <Estimate estimate={estimate} />
      ) : (
        <EmptyState icon="wallet" text={t('cost_estimate.none')} />
      )}
    </Screen>
  );
}

function Estimate({ estimate }: { estimate: CostEstimate }) {
  const { currency, converted, original_currency, breakdown, reason } = estimate;
  const t = useTexts(costTexts);
  const locale = useLocale();
  const { colors } = useColors();
  const each = formatPerPerson(locale, estimate);
  const total = formatRange(locale, totalRange(estimate), currency);
  const parts = (Object.keys(PARTS) as (keyof typeof PARTS)[]).flatMap((part) => {
    const range = formatRange(locale, breakdown?.[part], currency);
    return range ? [{ part, range }] : [];
  });
  return (
    <>
      <Card style={[styles.totals, { backgroundColor: colors.primaryLight }]}>
        {each && (
          <>
            <Text tinted size="small" weight="medium" color="textSecondary" align="center">
              {t('cost_estimate.per_person_label')}
            </Text>
            <Text tinted size="large" weight="bold" color="primary" align="center">
              {each}
            </Text>
          </>
        )}
        {total && (
          <Text tinted align="center">
            {t('cost_estimate.total_label', { range: total })}
          </Text>
        )}
        {converted && !!original_currency && original_currency !== currency && (
          <Text tinted size="small" color="textSecondary" align="center" style={styles.aside}>
            {t('cost_estimate.converted_note', { currency: original_currency })}
          </Text>
        )}
      </Card>
      {parts.length > 0 && (
        <RowGroup title={t('cost_estimate.categories')}>
          {parts.map(({ part, range }) => (
            <Row key={part} icon={PARTS[part]} title={t(`cost_estimate.${part}`)} value={range} />
          ))}
          {total && <Row title={t('cost_estimate.total')} value={total} />}
        </RowGroup>
      )}
      {!!reason && <Explanation html={reason} />}
      <Text size="small" color="textSecondary" style={styles.disclaimer}>
        {`${t('cost_estimate.disclaimer')} ${t('cost_estimate.accuracy_note')}`}
      </Text>
    </>
  );
}

function Explanation({ html }: { html: string }) {
  const t = useTexts(costTexts);
  const [isOpen, setOpen] = useState(false);
  return (
    <Card>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={t('cost_estimate.details_title')}
        aria-expanded={isOpen}
        hitSlop={space.m}
        onPress={() => setOpen(!isOpen)}
        style={styles.head}
      >
        <Text weight="medium" style={styles.fill}>
          {t('cost_estimate.details_title')}
        </Text>
        <Icon name={isOpen ? 'chevron-up' : 'chevron-down'} size={20} color="textSecondary" />
      </Pressable>
      {isOpen && <RichText html={html} />}
    </Card>
  );
}

const styles = StyleSheet.create({
  page: { gap: space.xl },
  totals: { gap: space.xs, paddingVertical: space.xl },
  aside: { fontStyle: 'italic' },
  head: { flexDirection: 'row', alignItems: 'center', minHeight: touch - space.l },
  fill: { flex: 1 },
  disclaimer: { paddingHorizontal: space.s },
});
