import { MOST_ADULTS } from '@/offers/fields/party';

export type ConciergeAddress = Partial<
  Record<'query' | 'origin' | 'start_date' | 'adults' | 'autostart', string>
>;

export interface ConciergeValues {
  query: string;
  origin: string;
  /** "YYYY-MM-DD", or empty. */
  startDate: string;
  adults: number;
}

const USUAL_ADULTS = 2;

/** From 1 to 9. What is no number gives two. */
export function clampAdults(text: string | undefined): number {
  const adults = Number.parseInt(text ?? '', 10);
  return Number.isFinite(adults) ? Math.min(MOST_ADULTS, Math.max(1, adults)) : USUAL_ADULTS;
}

export const readConciergeAddress = (address: ConciergeAddress): ConciergeValues => ({
  query: address.query?.trim() ?? '',
  origin: address.origin?.trim() ?? '',
  startDate: /^\d{4}-\d{2}-\d{2}$/.exec(address.start_date?.trim() ?? '')?.[0] ?? '',
  adults: clampAdults(address.adults),
});
