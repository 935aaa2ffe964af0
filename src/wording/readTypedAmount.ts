import { withPlainDigits } from './plainDigits';

/** "1,234", "1.234,50": the first sign parts the thousands. */
const GROUPED = /^[1-9]\d{0,2}([.,])\d{3}(?:\1\d{3})*(?:(?!\1)[.,]\d+)?$/;

const decimals = new Map<string, number>();

function findDecimals(currency: string): number {
  try {
    const format = new Intl.NumberFormat('en', { style: 'currency', currency });
    return format.resolvedOptions().maximumFractionDigits ?? 2;
  } catch {
    return 2;
  }
}

/** How many digits a sum has behind its point. */
export function decimalsOf(currency: string): number {
  const count = decimals.get(currency) ?? findDecimals(currency);
  decimals.set(currency, count);
  return count;
}

/** A sum of money as people write it, whatever their keypad offers, or null. */
export function readTypedAmount(typed: string, currency: string): number | null {
  const text = withPlainDigits(typed).replace(/٫/g, ',').replace(/[\s٬]/g, '');
  // Three digits behind the point are only cents where there are as many.
  const [, parting] = (decimalsOf(currency) < 3 && GROUPED.exec(text)) || [];
  const plain = (parting ? text.replaceAll(parting, '') : text).replace(',', '.');
  return /^(\d+\.?\d*|\.\d+)$/.test(plain) ? Number(plain) : null;
}
