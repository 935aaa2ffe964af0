/*
 * Checks the way of an amount from typed text to a number and back to shown text. A form is filled
 * from an expense, changed, laid over a newer state of that expense and read again by
 * fieldsOfForm, so most cases run through several functions at once.
 */
import { formatExpenseAmount, expenseDisplayAmount, orderedCategoryRows } from './expenseAmounts';
import { fieldsOfForm, formOfExpense, laidOver, newExpenseForm } from './expenseForm';

test.each([
  ['12.50', 'EUR', 12.5],
  ['12,50', 'EUR', 12.5],
  [' 7.5 ', 'EUR', 7.5],
  ['0', 'EUR', 0],
  ['1,234', 'USD', 1234],
  ['1.234,50', 'EUR', 1234.5],
  ['1,234,567', 'VND', 1234567],
  ['1 234,50', 'EUR', 1234.5],
  ['0.125', 'USD', 0.125],
  // A dinar has a thousand fils.
  ['1.234', 'KWD', 1.234],
  ['١٢٫٥٠', 'AED', 12.5],
  ['', 'EUR', null],
  ['-5', 'EUR', null],
  ['1,2,3', 'EUR', null],
  ['1e5', 'EUR', null],
  ['about 5', 'EUR', null],
  ['5', ' ', null],
])('%j in %s is taken for %j', (amount, currency, meant) => {
  // fieldsOfForm answers null for an unreadable amount as well as for a blank currency, and both
  // end as null here. Zero has to survive as an amount.
  expect(fieldsOfForm({ ...newExpenseForm(null), amount, currency })?.amount ?? null).toBe(meant);
});

test('a receipt that could not be read is corrected in the money of the traveller', () => {
  const failed = { id: 3, category: 'tips', merchant: 'Bar', status: 'failed' } as const;
  expect(formOfExpense(failed, 'CHF')).toMatchObject({
    id: 3,
    category: 'other',
    amount: '',
    currency: 'CHF',
    description: '',
  });
  const read = { ...failed, amount: '12.345', currency: 'EUR' };
  // The euro has two decimals, so the form holds "12.35"; the unrounded text would come back as
  // 12345.
  expect(fieldsOfForm(formOfExpense(read, 'CHF'))).toMatchObject({ amount: 12.35 });
});

test.each([
  [{ description: 'Lunch' }, [48, 'EUR', 'visa', 'Lunch']],
  // 48 was never meant in francs.
  [{ currency: 'CHF' }, [40, 'CHF', 'visa', 'Bar']],
  [{ category: 'food', amount: '41' }, [41, 'EUR', 'food', 'Bar']],
] as const)('%j leaves the rest as another phone has corrected it', (typed, meant) => {
  const status = 'completed' as const;
  const paid = {
    id: 3,
    status,
    category: 'other',
    amount: 40,
    currency: 'EUR',
    description: 'Bar',
  };
  // The typed values replace those of the form but not its `before`, which laidOver needs to tell
  // what was changed.
  const form = { ...formOfExpense(paid, null), ...typed };
  const sent = fieldsOfForm(laidOver({ ...paid, category: 'visa', amount: '48.0' }, form));
  expect([sent?.amount, sent?.currency, sent?.category, sent?.description]).toEqual(meant);
});

test('amounts read as they were paid, and beside them what they are in the sum', () => {
  const texts = [1500, '12.5', 1234.567, null, '', 'abc'].map((value) =>
    formatExpenseAmount('en', value, 'EUR'),
  );
  expect(texts).toEqual(['EUR 1500', 'EUR 12.50', 'EUR 1234.57', '', '', '']);
  const paid = {
    id: 1,
    category: 'food',
    status: 'completed',
    amount: 50,
    currency: 'EUR',
  } as const;
  const converted = { ...paid, converted_amount: '54.3', converted_currency: 'USD' };
  expect(expenseDisplayAmount('en', converted)).toEqual({
    primary: 'USD 54.30',
    original: 'EUR 50',
  });
  // Converted into its own currency, the expense shows what was paid, and the 54.3 is ignored.
  expect(expenseDisplayAmount('en', { ...converted, converted_currency: 'EUR' })).toEqual({
    primary: 'EUR 50',
    original: null,
  });
  const sums = { food: 20, tips: 5, flight: 0, visa: null };
  // A zero keeps its row, null loses it, and the unknown "tips" goes last.
  expect(orderedCategoryRows(sums).map(([category]) => category)).toEqual([
    'flight',
    'food',
    'tips',
  ]);
});
