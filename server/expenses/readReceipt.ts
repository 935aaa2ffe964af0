import type { ExpenseCategory } from '../../src/records/tripExpense';
import { readTypedAmount } from '../../src/wording/readTypedAmount';
import rates from '../planner/guide/exchangeRates.json';
import { anyOf, plainText } from '../planner/words/plainText';
import words from './receiptWords.json';

export interface ReadReceipt {
  amount: number;
  currency: string;
  merchant: string | null;
  category: ExpenseCategory;
  expense_date: string | null;
}

const signs = Object.entries(words.currencies);
const money = [...Object.keys(rates), ...signs.map(([, sign]) => sign)].join('|');
const number = '\\d+(?:[., ]\\d{3})*(?:[.,]\\d{1,2})?(?!\\d)';
/** "EUR 12.50", "12,50 €", and "12.50_EUR" in the name of a file. */
const PRICE = new RegExp(
  `(?<!\\p{L})(${money})[ _-]?(${number})|(?<![\\d.,])(${number})[ _-]?(${money})(?!\\p{L})`,
  'giu',
);
/** "12.50", where the currency stands elsewhere. */
const BARE = /(?<![\d.,])\d+(?:[., ]\d{3})*[.,]\d{2}(?![\d.,])/g;
const TOTAL = new RegExp(anyOf(words.total.split('|')), 'u');
const CATEGORIES = (Object.entries(words.categories) as [ExpenseCategory, string][]).map(
  ([category, some]) => [category, new RegExp(anyOf(some.split('|')), 'u')] as const,
);
const DATE = /(\d{4})-(\d\d)-(\d\d)|(\d{1,2})[./](\d{1,2})[./](\d{4})/;
/** Of a picture only its name can be read. */
const FILE_ENDING = /\.[a-z]{3,4}$/i;

const currencyOf = (name: string): string =>
  signs.find(([, sign]) => new RegExp(`^(?:${sign})$`, 'iu').test(name))?.[0] ?? name.toUpperCase();

function dateIn(text: string): string | null {
  const [, year, month, day, first, second, last] = DATE.exec(text) ?? [];
  const parts = year ? [year, month, day] : [last, second, first];
  const date = parts.map((part) => part?.padStart(2, '0')).join('-');
  return Number.isNaN(Date.parse(date)) ? null : date;
}

const pricesIn = (text: string) =>
  [...text.matchAll(PRICE)].map(([, before, behind, ahead, after]) => ({
    written: (behind ?? ahead)!,
    currency: currencyOf((before ?? after)!),
  }));

/** The total of a receipt and what it was for, or null for a text that names no sum. */
export function readReceipt(text: string, homeCurrency: string): ReadReceipt | null {
  const lines = text
    .normalize('NFKC')
    .replace(FILE_ENDING, '')
    .split('\n')
    .flatMap((line) => line.replace(DATE, ' ').replace(/\s+/g, ' ').trim() || []);
  const isTotal = (line: string) => TOTAL.test(plainText(line));
  const paidIn = pricesIn(lines.join('\n'))[0]?.currency ?? homeCurrency;
  const sumsIn = (line: string) => {
    const bare = () => (line.match(BARE) ?? []).map((written) => ({ written, currency: paidIn }));
    const prices = pricesIn(line);
    return (prices.length ? prices : bare()).flatMap(({ written, currency }) => {
      const amount = readTypedAmount(written, currency);
      return amount === null ? [] : [{ amount, currency }];
    });
  };
  const totals = lines.filter(isTotal).flatMap(sumsIn);
  const [sum] = (totals.length ? totals : lines.flatMap(sumsIn)).sort(
    (a, b) => b.amount - a.amount,
  );
  if (!sum) return null;

  const named = lines.find((line) => /\p{L}{2}/u.test(line) && !isTotal(line)) ?? '';
  const merchant = named.replace(PRICE, ' ').replace(BARE, ' ').replace(/[ _]+/g, ' ').trim();
  const plain = plainText(lines.join('\n'));
  return {
    ...sum,
    merchant: merchant || null,
    category: CATEGORIES.find(([, some]) => some.test(plain))?.[0] ?? 'other',
    expense_date: dateIn(text),
  };
}
