import { StyleSheet, View } from 'react-native';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { RowGroup } from '@/core/ui/RowGroup';
import { space } from '@/core/ui/scale';
import { Text, type TextProps } from '@/core/ui/Text';
import type { ExpenseSummaryBlock } from '@/records/tripExpense';

import {
  formatExpenseAmount,
  isConvertedSummaryBlock,
  orderedCategoryRows,
} from './expenseAmounts';
import { knownCategory, TRIP_EXPENSE_CATEGORY_ICONS } from './expenseCategories';
import { expenseTexts } from './expenseTexts';

type Props = { block: ExpenseSummaryBlock; travelers: number };

/** What was paid in one currency, by category, together and for each traveller. */
export function ExpenseSummary({ block, travelers }: Props) {
  const t = useTexts(expenseTexts);
  const locale = useLocale();
  const { currency, by_category, total, per_person } = block;
  return (
    <RowGroup title={t('trip_expenses.summary_title')}>
      {isConvertedSummaryBlock(block) && (
        <Text size="small" color="textSecondary" style={styles.lines}>
          {t('trip_expenses.converted_note', { currency })}
        </Text>
      )}
      <View style={styles.lines}>
        {orderedCategoryRows(by_category).map(([category, sum]) => {
          const known = knownCategory(category);
          return (
            <View key={category} accessible style={styles.line}>
              <Icon name={TRIP_EXPENSE_CATEGORY_ICONS[known]} size={18} color="textSecondary" />
              <Sum
                label={t(`trip_expenses.category_${known}`)}
                sum={formatExpenseAmount(locale, sum, currency)}
              />
            </View>
          );
        })}
      </View>
      <View style={styles.lines}>
        <View accessible style={styles.line}>
          <Sum
            weight="bold"
            label={t('trip_expenses.total')}
            sum={formatExpenseAmount(locale, total, currency)}
          />
        </View>
        {travelers > 0 && (
          <View accessible style={styles.line}>
            <Sum
              color="primary"
              label={t('trip_expenses.per_person', { travelers })}
              sum={formatExpenseAmount(locale, per_person, currency)}
            />
          </View>
        )}
      </View>
    </RowGroup>
  );
}

function Sum({ label, sum, ...look }: { label: string; sum: string } & TextProps) {
  return (
    <>
      <Text {...look} style={styles.label}>
        {label}
      </Text>
      <Text {...look} style={styles.digits}>
        {sum}
      </Text>
    </>
  );
}

const styles = StyleSheet.create({
  lines: { gap: space.s, paddingHorizontal: space.l, paddingVertical: space.m },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  label: { flex: 1 },
  digits: { fontVariant: ['tabular-nums'] },
});
