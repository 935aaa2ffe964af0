import { anyOf, plainText } from '../planner/words/plainText';
import words from './receiptWords.json';

interface Sum {
  amount: number;
  currency: string;
}

/** A line of a receipt: what it says, and its sums, which may stand below. */
export interface ReceiptRow {
  text: string;
  sums: Sum[];
}

const kinds = [
  'total',
  'subtotal',
  'tax',
  'aside',
  'tip',
  'suggested',
  'including',
  'cash',
  'change',
  'paid',
  'later',
  'deposit',
] as const;
type Kind = (typeof kinds)[number];

const patterns = kinds.map(
  (kind) => [kind, new RegExp(anyOf(words[kind].split('|')), 'u')] as const,
);

const kindsOf = (text: string): Set<Kind> => {
  const plain = plainText(text);
  return new Set(patterns.flatMap(([kind, pattern]) => (pattern.test(plain) ? [kind] : [])));
};

/** Whether a line says of its sum that it is to be paid, and not a part of it. */
function isTotal(is: Set<Kind>): boolean {
  if (!is.has('total') || is.has('subtotal') || is.has('change')) return false;
  const isPart = is.has('tax') || is.has('aside') || is.has('tip');
  return !isPart || is.has('including');
}

/** Whether a line names a total, so that it is not the name of a shop. */
export const namesTotal = (text: string) => kindsOf(text).has('total');

/** Whether a line says what was paid in the end, by card mostly. */
const isPaid = (is: Set<Kind>) => is.has('paid') && !is.has('aside');

const cents = (amount: number) => Math.round(amount * 100) / 100;
const largest = (sums: Sum[]) => sums.toSorted((a, b) => b.amount - a.amount)[0];

/** What a receipt says was paid: after discounts, with tax and tip, and without what came back as change. */
export function paidSum(rows: ReceiptRow[]): Sum | undefined {
  const lines = rows.flatMap(({ text, sums }, at) => {
    const sum = largest(sums.filter(({ amount }) => amount > 0));
    return sum ? [{ ...sum, at, text, is: kindsOf(text) }] : [];
  });
  const totals = lines.filter(({ is }) => isTotal(is));
  const plain = totals.filter(({ is }) => !is.has('cash'));
  const [first] = plain.length ? plain : totals;
  if (!first) {
    // "Subtotal 60.00, voucher 15.00, paid 45.00", and "Bread 3.00, cash 10.00, change 7.00"
    const back = lines.findLast(({ is }) => is.has('change'));
    const paid = lines.findLast(
      ({ is }) => !is.has('change') && (isPaid(is) || (back && is.has('cash'))),
    );
    const amount = cents((paid?.amount ?? 0) - (back?.amount ?? 0));
    if (paid && amount > 0) return { amount, currency: paid.currency };
    const others = lines.filter(({ is }) => !is.has('cash') && !is.has('change'));
    return largest(others.length ? others : lines);
  }
  const { currency } = first;
  const inCurrency = (line: Sum) => line.currency === currency;
  const now = (plain.length ? plain : totals).filter(inCurrency);
  // What is due on arrival isn't paid yet, but the deposit is.
  const isLater = now.some(({ is }) => is.has('later'));
  const deposit = isLater && lines.find(({ is }) => is.has('deposit') && !is.has('later'));
  if (deposit) return { amount: deposit.amount, currency };
  const total = now.at(-1)!;

  const after = lines.filter((line) => line.at > total.at && inCurrency(line));
  const given = lines.filter(inCurrency).findLast(({ is }) => is.has('cash') && !is.has('change'));
  const back = after.findLast(({ is }) => is.has('change'));
  if (given && back && given.amount > back.amount)
    return { amount: cents(given.amount - back.amount), currency };

  const tips = after.filter(({ is }) => is.has('tip') && !is.has('including'));
  const isAsked = tips.some(({ is, text }) => is.has('suggested') || text.includes('%'));
  const tip = tips.length === 1 && !isAsked ? tips[0].amount : 0;
  const paid = after.filter(({ is }) => isPaid(is));
  const isChanged = tip > 0 || after.some(({ is }) => is.has('aside'));
  if (isChanged && paid.length) return { amount: paid[0].amount, currency };
  return { amount: cents(total.amount + tip), currency };
}
