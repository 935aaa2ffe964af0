const SIGNS: Partial<Record<string, string>> = { USD: '$', EUR: '€', GBP: '£', JPY: '¥' };

/** "$1234" or "1234 CHF": as short as a chart needs it. */
export function formatChartPrice(price: number, currency: string): string {
  const amount = Math.round(price);
  const sign = SIGNS[currency];
  return sign ? `${sign}${amount}` : `${amount}\u00a0${currency}`;
}
