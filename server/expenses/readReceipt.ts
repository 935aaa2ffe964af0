import type { ExpenseCategory } from '../../src/records/tripExpense';
import { decimalsOf, readTypedAmount } from '../../src/wording/readTypedAmount';
import rates from '../planner/guide/exchangeRates.json';
import { anyOf, plainText } from '../planner/words/plainText';
import { withPlainDigits } from '../../src/wording/plainDigits';
import { namesTotal, paidSum, type ReceiptRow } from './paidSum';
import words from './receiptWords.json';

interface ReadReceipt {
  amount: number;
  currency: string;
  merchant: string | null;
  category: ExpenseCategory;
  expense_date: string | null;
}

const signs = Object.entries(words.currencies);
const money = [...Object.keys(rates), ...signs.map(([, sign]) => sign)].join('|');
const number = "\\d+(?:[., ']\\d{3})*(?:[.,]\\d{1,2})?(?!\\d)";
/** "EUR 12.50", "12,50 €", and "12.50_EUR" in the name of a file. */
const PRICE = new RegExp(
  `(?<!\\p{L})(${money})[ _-]?(${number})|(?<![\\d.,])(${number})[ _-]?(${money})(?!\\p{L})`,
  'giu',
);
/** "12.50", where the currency stands elsewhere. */
const BARE = /(?<![\d.,])\d+(?:[., ']\d{3})*[.,]\d{2}(?![\d.,]| ?%)/g;
/** "12,000" and "980", where nobody uses cents. */
const WHOLE = /(?<![\d.,:-])(?:\d{1,3}(?:[.,]\d{3})+|\d{2,})(?![\d.,:-]| ?[%\p{L}])/gu;
const CATEGORIES = (Object.entries(words.categories) as [ExpenseCategory, string][]).map(
  ([category, some]) => [category, new RegExp(anyOf(some.split('|')), 'u')] as const,
);
const DATE = /(\d{4})-(\d\d)-(\d\d)|(\d{1,2})[./](\d{1,2})[./](\d{4})/;
/** Of a picture only its name can be read. */
const FILE_ENDING = /\.[a-z]{3,4}$/i;

const currencyOf = (name: string): string =>
  signs.find(([, sign]) => new RegExp(`^(?:${sign})$`, 'iu').test(name))?.[0] ?? name.toUpperCase();
const ONLY_MONEY = new RegExp(`^(?:${money})$`, 'iu');

/** The yen has the sign of the yuan, and no cents. */
const CHINESE = /[计额实应]|[¥元] ?\d+\.\d\d(?!\d)/;

/** A receipt that names no currency is written where it was paid. */
function currencyByScript(text: string): string | null {
  if (/\p{Script=Hangul}/u.test(text)) return 'KRW';
  if (/[\p{Script=Hiragana}\p{Script=Katakana}]|合計/u.test(text)) return 'JPY';
  return CHINESE.test(text) ? 'CNY' : null;
}

function dateIn(text: string): string | null {
  const [, year, month, day, first, second, last] = DATE.exec(text) ?? [];
  const parts = year ? [year, month, day] : [last, second, first];
  const date = parts.map((part) => part?.padStart(2, '0')).join('-');
  return Number.isNaN(Date.parse(date)) ? null : date;
}

const pricesIn = (text: string, isChinese: boolean) =>
  [...text.matchAll(PRICE)].map(([, before, behind, ahead, after]) => {
    const currency = currencyOf(before ?? after);
    return {
      written: behind ?? ahead,
      currency: currency === 'JPY' && isChinese ? 'CNY' : currency,
    };
  });

/** In characters: no receipt says more, and reading a book would keep others waiting. */
const LONGEST = 20_000;

const cellsOf = (line = '') => line.trim().split(/\t+| {2,}/);

/** Each cell of a table without words in its second line as a line of its own. */
const withoutColumns = (lines: string[]): string[] =>
  lines.flatMap((line, at) => {
    const cells = cellsOf(line);
    const isTable = (head: string, sums = '') =>
      !/\d/.test(head) &&
      /\d/.test(sums) &&
      !/\p{L}{2}/u.test(sums) &&
      cellsOf(head).length === cellsOf(sums).length;
    return isTable(line, lines[at + 1]) || isTable(lines[at - 1] ?? '', line) ? cells : line;
  });

/** Lines with their sums. Sums that stand below belong to the lines before them, in their order. */
function rowsOf(lines: string[], sumsIn: (line: string) => ReceiptRow['sums']): ReceiptRow[] {
  const rows: ReceiptRow[] = [];
  let below = 0;
  for (const line of lines.filter((each) => !ONLY_MONEY.test(each))) {
    const sums = sumsIn(line);
    const isAlone = sums.length > 0 && !/\p{L}{2}/u.test(line.replace(PRICE, ' '));
    if (isAlone) below += 1;
    else {
      liftSums(rows, below);
      below = 0;
    }
    rows.push({ text: isAlone ? '' : line, sums });
  }
  liftSums(rows, below);
  return rows;
}

function liftSums(rows: ReceiptRow[], below: number): void {
  const end = rows.length - below;
  const start = rows.findLastIndex(({ sums }, at) => at < end && sums.length > 0) + 1;
  const labels = rows.slice(Math.max(start, end - below), end);
  labels.forEach((label, at) => {
    const row = rows[rows.length - labels.length + at];
    label.sums = row.sums;
    row.sums = [];
  });
}

/** What was paid by a receipt and what it was for, or null for a text that names no sum. */
export function readReceipt(text: string, homeCurrency: string): ReadReceipt | null {
  const plainDigits = withPlainDigits(text.slice(0, LONGEST).normalize('NFKC'))
    .replace(/٫/g, '.')
    .replace(/٬/g, ',');
  const lines = withoutColumns(plainDigits.replace(FILE_ENDING, '').split('\n')).flatMap(
    (line) => line.replace(DATE, ' ').replace(/\s+/g, ' ').trim() || [],
  );
  const isChinese = CHINESE.test(lines.join('\n'));
  const paidIn =
    pricesIn(lines.join('\n'), isChinese)[0]?.currency ??
    lines.filter((line) => ONLY_MONEY.test(line)).map(currencyOf)[0] ??
    currencyByScript(lines.join('\n')) ??
    homeCurrency;
  const bare = decimalsOf(paidIn) === 0 && lines.some(namesTotal) ? WHOLE : BARE;
  const sumsIn = (line: string) => {
    const prices = pricesIn(line, isChinese);
    const others = () => (line.match(bare) ?? []).map((written) => ({ written, currency: paidIn }));
    return (prices.length ? prices : others()).flatMap(({ written, currency }) => {
      const amount = readTypedAmount(written.replaceAll("'", ''), currency);
      return amount === null ? [] : [{ amount, currency }];
    });
  };
  const sum = paidSum(rowsOf(lines, sumsIn));
  if (!sum) return null;

  const named = lines.find((line) => /\p{L}{2}/u.test(line) && !namesTotal(line)) ?? '';
  const merchant = named.replace(PRICE, ' ').replace(BARE, ' ').replace(/[ _]+/g, ' ').trim();
  const plain = plainText(lines.join('\n'));
  return {
    amount: sum.amount,
    currency: sum.currency,
    merchant: merchant || null,
    category: CATEGORIES.find(([, some]) => some.test(plain))?.[0] ?? 'other',
    expense_date: dateIn(plainDigits),
  };
}

/** What a paper says was paid, its name being the first line: lists of prices have no total. */
export function paidBy(text: string): 'nothing' | 'total' | 'meal' {
  const lines = text.split('\n');
  const isTotal = lines.some(namesTotal);
  const read = readReceipt(isTotal ? text : lines[0], 'EUR');
  if (read?.category === 'food' && (isTotal || lines[0].search(PRICE) >= 0)) return 'meal';
  return read && isTotal ? 'total' : 'nothing';
}
