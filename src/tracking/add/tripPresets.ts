import type { FieldPlace } from '@/maps/places/place.types';
import { partyOf, USUAL_HOTEL_AGE } from '@/offers/fields/party';
import type { Party } from '@/records/flightOffer';
import type { TrackingPoint, TrackingTripContext } from '@/records/priceTracking';
import type { UserTrip } from '@/records/trip';
import { datesInAddress } from '@/search/forms/addressDates';
import type { FlightValues } from '@/search/forms/flightValues';
import type { HotelValues } from '@/search/forms/hotelValues';
import { positionOf } from '@/trips/facts/position';
import { localToday } from '@/trips/facts/tripDates';

/** A saved trip, as far as its trackings are about it. */
export type TrackedTrip = Pick<UserTrip, 'id'> &
  Partial<
    Pick<
      UserTrip,
      'region' | 'from_date' | 'to_date' | 'no_of_adults' | 'no_of_kids' | 'children_ages'
    >
  >;

/** With what the backend knows of it. */
export type KnownTrip = TrackedTrip & { context: TrackingTripContext | null };

export const FLIGHT_LEGS = ['outbound', 'return', 'round_trip'] as const;
export type FlightLeg = (typeof FLIGHT_LEGS)[number];
type LegValues = Omit<FlightValues, 'party'>;

type StayValues = Pick<HotelValues, 'place' | 'start' | 'end'>;

/** What the forms for a trip's trackings begin with. */
export interface TripPresets {
  party: Party;
  rooms: Party[];
  firstLeg: FlightLeg;
  /** The ways there and back. `home` is where the traveller comes from. */
  wayOf: (leg: FlightLeg, home: FieldPlace) => LegValues;
  stays: StayValues[];
}

export const isSameCity = (a: string, b: string): boolean =>
  !!a.trim() && a.trim().toLowerCase() === b.trim().toLowerCase();

/** The backend knows the cities of a trip. Without it, the whole trip is one. What is over is left out. */
export function tripPresets(
  trip: TrackedTrip,
  context: TrackingTripContext | null,
  today = localToday(),
): TripPresets {
  const known = context ?? {};
  const region = known.region || trip.region || '';
  const startDate = known.from_date || trip.from_date || '';
  const endDate = known.to_date || trip.to_date || '';
  const { start, end } = datesInAddress({ startDate, endDate }, today);
  const cityOr = (city: string | undefined, at: TrackingPoint | undefined) =>
    city ? { text: city, ...positionOf(at) } : { text: region };
  const arrival = cityOr(known.arrival_city, known.arrival_point);
  const departure = cityOr(known.departure_city, known.departure_point);
  const isRound = known.round_trip ?? isSameCity(arrival.text, departure.text);

  const adults = Number(known.no_of_adults ?? trip.no_of_adults) || 0;
  const children = Number(known.no_of_kids ?? trip.no_of_kids) || 0;
  const ages = known.children_ages ?? trip.children_ages;
  const stays = known.stays?.length ? known.stays : [{ city: region, checkin: '', checkout: '' }];
  return {
    party: partyOf(adults, children, ages),
    rooms: [partyOf(adults || 2, children, ages, USUAL_HOTEL_AGE)],
    firstLeg: isRound ? 'round_trip' : 'outbound',
    wayOf: (leg, home) =>
      leg === 'return'
        ? { from: departure, to: home, start: end, end: '', oneWay: true }
        : {
            from: home,
            to: arrival,
            start,
            ...(leg === 'outbound' ? { end: '', oneWay: true } : { end, oneWay: false }),
          },
    stays: stays
      .map(({ city, checkin, checkout }) => ({
        place: { text: city || region },
        ...datesInAddress({ startDate: checkin || startDate, endDate: checkout || endDate }, today),
      }))
      .filter(({ place, ...nights }) => place.text && (nights.start !== nights.end || !startDate)),
  };
}

/** Whether a flight leads home from a trip, and not to it. */
export function isWayHome({ from, to, oneWay }: FlightValues, { wayOf }: TripPresets): boolean {
  const [there, back] = [wayOf('outbound', to), wayOf('return', to)];
  return oneWay && !isSameCity(to.text, there.to.text) && isSameCity(from.text, back.from.text);
}

/** The end of a way where the traveller is at home. */
export const homeEnd = (leg: FlightLeg | null) => (leg === 'return' ? 'to' : 'from');
