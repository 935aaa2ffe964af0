import type { HotelOffer, HotelSearchParams } from '@/records/hotelOffer';
import { daysBetween, parseLocalDate } from '@/trips/facts/tripDates';

type Stay = Pick<HotelSearchParams, 'check_in_date' | 'check_out_date'>;

/** 0 as long as the dates of a stay are no stay. */
export function nightsOf({ check_in_date, check_out_date }: Stay): number {
  const [from, to] = [parseLocalDate(check_in_date), parseLocalDate(check_out_date)];
  return from && to ? Math.max(0, daysBetween(from, to)) : 0;
}

const totalOf = ({ offers }: HotelOffer) => offers[0]?.price.total ?? Infinity;

/** As a list shows them. Hotels without a free room come last. */
export const cheapestStaysFirst = (hotels: HotelOffer[]): HotelOffer[] =>
  [...hotels].sort((a, b) => totalOf(a) - totalOf(b) || 0);
