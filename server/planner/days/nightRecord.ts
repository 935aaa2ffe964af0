import { kilometres } from '../guide/distance';
import { placeRecord } from '../guide/placeRecord';
import type { OwnHotel } from '../reading/ownPlan/ownPlan.types';
import type { Leg } from '../reading/wish.types';
import { ownPlace } from './ownPlace';
import type { PlannedStay } from './plan.types';
import type { StayDay } from './planDays';

/** The hotels of about the same price, the nearest first. */
const otherHotels = ({ city, hotel }: StayDay) =>
  city.stays
    .filter((other) => other !== hotel && Math.abs(other.price - hotel.price) < 2)
    .sort((a, b) => kilometres(a, hotel) - kilometres(b, hotel))
    .map(({ name }) => name);

/** A hotel from the traveller's papers, of which only the name is known. They can say where it is. */
export function ownNight(hotel: OwnHotel, place: Leg['place']) {
  const { name } = hotel;
  const stop_key = `own:${name}`;
  const sleep = { ...ownPlace(name, place), stop_key };
  const stay: PlannedStay = {
    kind: 'hotel',
    name,
    located: false,
    place_key: stop_key,
    stop_key,
    ...origin(hotel),
  };
  return { sleep, stay };
}

const origin = ({ bookingNumber }: OwnHotel) => ({
  source: bookingNumber ? ('booking' as const) : ('document' as const),
  confirmation_number: bookingNumber,
});

/** Where a day ends: in the traveller's own hotel, or in the one that we suggest. */
export function nightRecord(day: StayDay) {
  const { own, city, hotel } = day;
  if (own?.hotel && !own.hotel.known) return ownNight(own.hotel, { type: 'city', city });
  const sleep = placeRecord({ type: 'hotel', place: hotel }, city);
  const stay: PlannedStay = {
    kind: 'hotel',
    name: hotel.name,
    located: true,
    ...(own?.hotel ? origin(own.hotel) : { source: 'suggested', alternatives: otherHotels(day) }),
    place_key: sleep.stop_key,
    stop_key: sleep.stop_key,
  };
  return { sleep, stay };
}
