import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { IconButton } from '@/core/ui/IconButton';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import type { TripDocument } from '@/records/tripDocument';
import type { TripExpense } from '@/records/tripExpense';
import { formatDate } from '@/trips/words/formatDate';
import { SUBTITLE_SEPARATOR } from '@/trips/words/tripPeople';

import { expenseDisplayAmount } from './expenseAmounts';
import { knownCategory, TRIP_EXPENSE_CATEGORY_ICONS } from './expenseCategories';
import { expenseTexts } from './expenseTexts';

type Props = {
  expense: TripExpense;
  /** Why only the phone has it so far. */
  waitsFor?: string;
  /** Its receipt has been read for so long that nobody asks any more. */
  stalled?: boolean;
  busy?: boolean;
  isReadOnly?: boolean;
  onKeep?: () => void;
  onViewReceipt?: (receipt: TripDocument) => void;
  onEdit: () => void;
  onDelete: () => void;
};

/** What was paid for one thing, and what can be done about it. */
export function ExpenseRow({ expense, waitsFor, stalled, busy, isReadOnly, ...on }: Props) {
  const t = useTexts(expenseTexts, commonTexts);
  const { colors } = useColors();
  const { status, trip_document } = expense;
  const category = knownCategory(expense.category);
  const isReading = status === 'pending';
  const isDuplicate = status === 'duplicate';
  const name = isReading
    ? t(stalled ? 'trip_expenses.analysis_stalled' : 'trip_expenses.analyzing')
    : expense.description || expense.merchant || t(`trip_expenses.category_${category}`);
  return (
    <View style={[styles.row, isDuplicate && styles.duplicate]}>
      <View style={styles.line}>
        {isReading ? (
          <ActivityIndicator size="small" color={colors.primary} />
        ) : (
          <Icon name={TRIP_EXPENSE_CATEGORY_ICONS[category]} size={20} color="primary" />
        )}
        <Text weight="medium" numberOfLines={isReading ? undefined : 2} style={styles.fill}>
          {name}
        </Text>
        {!isReading && <Amount expense={expense} />}
      </View>
      <View style={[styles.line, styles.foot]}>
        {waitsFor ? <Warning text={waitsFor} /> : <Remark expense={expense} />}
        <View style={styles.buttons}>
          {isDuplicate && (
            <IconButton
              icon="add"
              size={20}
              label={`${t('trip_expenses.keep_anyway')}: ${name}`}
              disabled={busy || isReadOnly}
              onPress={() => on.onKeep?.()}
            />
          )}
          {trip_document && (
            <IconButton
              icon="receipt"
              size={20}
              label={`${t('trip_expenses.view_receipt')}: ${name}`}
              onPress={() => on.onViewReceipt?.(trip_document)}
            />
          )}
          {!isReading && (
            <IconButton
              icon="edit"
              size={20}
              label={`${t('common.edit')}: ${name}`}
              disabled={isReadOnly}
              onPress={on.onEdit}
            />
          )}
          <IconButton
            icon="trash"
            size={20}
            color="errorText"
            label={`${t('common.delete')}: ${name}`}
            disabled={isReadOnly}
            onPress={on.onDelete}
          />
        </View>
      </View>
    </View>
  );
}

function Amount({ expense }: { expense: TripExpense }) {
  const t = useTexts(expenseTexts);
  const { primary, original } = expenseDisplayAmount(useLocale(), expense);
  const isDuplicate = expense.status === 'duplicate';
  return (
    <View style={styles.amount}>
      <Text
        weight="medium"
        color={isDuplicate ? 'textSecondary' : 'text'}
        style={[styles.digits, isDuplicate && styles.struck]}
      >
        {primary}
      </Text>
      {!!original && (
        <Text size="caption" color="textSecondary" style={styles.digits}>
          {t('trip_expenses.converted_from', { amount: original })}
        </Text>
      )}
    </View>
  );
}

/** Its category and day, or why it needs a look. */
function Remark({ expense }: { expense: TripExpense }) {
  const t = useTexts(expenseTexts);
  const locale = useLocale();
  const { status, failure_reason, expense_date } = expense;
  if (status === 'pending') return null;
  if (status === 'completed') {
    const day = expense_date && (formatDate(expense_date, {}, () => locale) || expense_date);
    const category = t(`trip_expenses.category_${knownCategory(expense.category)}`);
    return (
      <Text size="small" color="textSecondary" style={styles.remark}>
        {[category, day].filter(Boolean).join(SUBTITLE_SEPARATOR)}
      </Text>
    );
  }
  const isNoReceipt = failure_reason === 'not_expense';
  const warning =
    status === 'duplicate'
      ? [t('trip_expenses.duplicate_badge'), t('trip_expenses.duplicate_hint')]
      : [t(isNoReceipt ? 'trip_expenses.analysis_not_expense' : 'trip_expenses.analysis_failed')];
  return <Warning text={warning.join(SUBTITLE_SEPARATOR)} />;
}

const Warning = ({ text }: { text: string }) => (
  <Text size="small" color="warningText" style={styles.warning}>
    {text}
  </Text>
);

const styles = StyleSheet.create({
  row: { paddingTop: space.m, paddingStart: space.l, paddingEnd: space.s },
  duplicate: { opacity: 0.72 },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  fill: { flex: 1 },
  // A long remark takes the whole line, and the buttons stand below it.
  foot: { flexWrap: 'wrap', justifyContent: 'flex-end', columnGap: space.s, rowGap: 0 },
  remark: { flexGrow: 1, flexShrink: 1 },
  warning: { width: '100%', paddingTop: 2, paddingEnd: space.s },
  buttons: { flexDirection: 'row' },
  amount: { alignItems: 'flex-end', paddingEnd: space.s },
  digits: { fontVariant: ['tabular-nums'] },
  struck: { textDecorationLine: 'line-through' },
});
