import { StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { currencyOptions } from '@/core/texts/currencies';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { Chip } from '@/core/ui/Chip';
import { ChipRow } from '@/core/ui/ChipRow';
import { PickerField } from '@/core/ui/PickerField';
import { space } from '@/core/ui/scale';
import { TextField } from '@/core/ui/TextField';
import { TRIP_EXPENSE_CATEGORIES } from '@/records/tripExpense';

import { TRIP_EXPENSE_CATEGORY_ICONS } from './expenseCategories';
import { type ExpenseFormValues, LONGEST_DESCRIPTION } from './expenseForm';
import { expenseTexts } from './expenseTexts';

type Props = {
  form: ExpenseFormValues;
  onChange: (form: ExpenseFormValues) => void;
  onCancel: () => void;
  onSave: () => void;
  busy: boolean;
};

export function TripExpenseForm({ form, onChange, onCancel, onSave, busy }: Props) {
  const t = useTexts(expenseTexts, commonTexts);
  const locale = useLocale();
  return (
    <View style={styles.form}>
      <ChipRow wrap title={t('trip_expenses.category_label')}>
        {TRIP_EXPENSE_CATEGORIES.map((category) => (
          <Chip
            key={category}
            small
            role="radio"
            icon={TRIP_EXPENSE_CATEGORY_ICONS[category]}
            title={t(`trip_expenses.category_${category}`)}
            selected={category === form.category}
            onPress={() => onChange({ ...form, category })}
          />
        ))}
      </ChipRow>
      <View style={styles.line}>
        <View style={styles.amount}>
          <TextField
            label={t('trip_expenses.amount_label')}
            inputMode="decimal"
            value={form.amount}
            onChangeText={(amount) => onChange({ ...form, amount })}
          />
        </View>
        <View style={styles.currency}>
          <PickerField
            label={t('trip_expenses.currency_label')}
            question={t('trip_expenses.select_currency')}
            options={currencyOptions(locale, form.currency)}
            value={form.currency}
            text={form.currency}
            onChange={(currency) => onChange({ ...form, currency })}
          />
        </View>
      </View>
      <TextField
        label={t('trip_expenses.description_label')}
        labelHidden
        placeholder={t('trip_expenses.description_label')}
        maxLength={LONGEST_DESCRIPTION}
        value={form.description}
        onChangeText={(description) => onChange({ ...form, description })}
      />
      <View style={styles.line}>
        <View style={styles.half}>
          <Button wide kind="secondary" title={t('common.cancel')} onPress={onCancel} />
        </View>
        <View style={styles.half}>
          <Button wide title={t('common.save')} busy={busy} onPress={onSave} />
        </View>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  form: { gap: space.m },
  line: { flexDirection: 'row', gap: space.m },
  amount: { flex: 1 },
  currency: { width: 110 },
  half: { flex: 1 },
});
