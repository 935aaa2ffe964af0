import { kilometres } from '../guide/distance';
import { placeRecord } from '../guide/placeRecord';
import type { OwnHotel } from '../reading/ownPlan/ownPlan.types';
import type { PlannedStay } from './plan.types';
import type { StayDay } from './planStay';

/** The hotels of about the same price, the nearest first. */
const otherHotels = ({ city, hotel }: StayDay) =>
  city.stays
    .filter((other) => other !== hotel && Math.abs(other.price - hotel.price) < 2)
    .sort((a, b) => kilometres(a, hotel) - kilometres(b, hotel))
    .map(({ name }) => name);

/** A hotel from the traveller's papers, of which only the name is known. */
export const ownNight = ({ name, bookingNumber }: OwnHotel): PlannedStay => ({
  kind: 'hotel',
  name,
  located: false,
  place_key: `own:${name}`,
  ...origin(bookingNumber),
});

const origin = (bookingNumber: string | null) =>
  bookingNumber
    ? { source: 'booking' as const, confirmation_number: bookingNumber }
    : { source: 'document' as const };

/** Where a day ends: in the traveller's own hotel, or in the one that we suggest. */
export function nightRecord(day: StayDay) {
  const { own, city, hotel } = day;
  if (own?.hotel && !own.hotel.known) return { sleep: null, stay: ownNight(own.hotel) };
  const sleep = placeRecord({ type: 'hotel', place: hotel }, city);
  const stay: PlannedStay = {
    kind: 'hotel',
    name: hotel.name,
    located: true,
    ...(own?.hotel
      ? origin(own.hotel.bookingNumber)
      : { source: 'suggested', alternatives: otherHotels(day) }),
    place_key: sleep.stop_key,
    stop_key: sleep.stop_key,
  };
  return { sleep, stay };
}
