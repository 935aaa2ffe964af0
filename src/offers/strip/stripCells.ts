import type { DatePriceEntry } from '@/records/flightOffer';

import type { KnownPrices } from './datePrices';

export interface StripCell {
  date: string;
  status: 'ready' | 'loading' | 'none' | 'retry';
  /** For one traveller or one night. */
  amount: number | null;
  currency: string;
  isLowest: boolean;
  /** What changes in the search for this day. */
  search: Record<string, string>;
}

interface Options extends KnownPrices {
  /** The list on the screen knows its own date best. Null: there is nothing on that date. */
  shown?: { date: string; price: { total: number; currency: string } | null };
  /** Travellers or nights that a price is shared among. */
  sharedBy: number;
  today: string;
}

export function stripCells({ dates, gaveUp, shown, sharedBy, today }: Options): StripCell[] {
  const statusOf = ({ status, price }: DatePriceEntry): StripCell['status'] => {
    if (status === 'ready' && price !== undefined) return 'ready';
    if (status === 'none') return 'none';
    return (status ?? 'pending') === 'pending' && !gaveUp ? 'loading' : 'retry';
  };
  const cells = (dates ?? [])
    .filter(({ date }) => date >= today)
    .map((entry): StripCell => {
      const own = shown?.date === entry.date ? shown.price : undefined;
      const status = own === undefined ? statusOf(entry) : own ? 'ready' : 'none';
      const total = own?.total ?? entry.price;
      return {
        date: entry.date,
        status,
        amount: status === 'ready' && total !== undefined ? total / Math.max(1, sharedBy) : null,
        currency: own?.currency ?? entry.currency ?? 'USD',
        isLowest: false,
        search: entry.search ?? {},
      };
    });
  const amounts = cells.flatMap(({ amount }) => (amount === null ? [] : [amount]));
  if (amounts.length < 2 || cells.some(({ status }) => status === 'loading')) return cells;
  const lowest = Math.min(...amounts);
  return cells.map((cell) => ({ ...cell, isLowest: cell.amount === lowest }));
}
