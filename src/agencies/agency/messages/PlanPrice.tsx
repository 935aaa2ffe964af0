import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import type { AgencyPlan } from '@/records/agency';

import { formatAgencyPrice } from '../../client/agencyWords';
import { packageTexts } from '../../client/packageTexts';
import { planTexts } from './planTexts';

/** In the agency's own words, or else added up. */
function totalOf({ total, total_cents, price_lines }: AgencyPlan): string {
  const sum = (price_lines ?? []).reduce((all, line) => all + (line.amount_cents ?? 0), 0);
  return total || formatAgencyPrice(total_cents ?? sum);
}

/** What a plan costs, part by part where the agency says so. */
export function PlanPrice({ plan }: { plan: AgencyPlan }) {
  const t = useTexts(planTexts, packageTexts);
  const { colors } = useColors();
  if (!plan.price_lines?.length) {
    const price = formatAgencyPrice(plan.price_cents);
    return <Text weight="bold">{t('package_search.per_person', { price })}</Text>;
  }
  return (
    <View style={styles.lines}>
      {plan.price_lines.map(({ label, detail, amount }, i) => (
        <View key={i} style={styles.line}>
          <View style={styles.words}>
            <Text size="small">{label}</Text>
            {!!detail && (
              <Text size="caption" color="textSecondary">
                {detail}
              </Text>
            )}
          </View>
          <Text size="small">{amount}</Text>
        </View>
      ))}
      <View style={[styles.line, styles.total, { borderTopColor: colors.separator }]}>
        <Text weight="bold" style={styles.words}>
          {t('package_search.plan.total')}
        </Text>
        <Text weight="bold">{totalOf(plan)}</Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  lines: { gap: space.s },
  line: { flexDirection: 'row', gap: space.m },
  words: { flex: 1 },
  total: { paddingTop: space.s, borderTopWidth: StyleSheet.hairlineWidth },
});
