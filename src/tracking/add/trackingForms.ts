import type { Party } from '@/records/flightOffer';
import { createFlightForm } from '@/search/forms/createFlightForm';
import { createHotelForm } from '@/search/forms/createHotelForm';
import type { FlightValues } from '@/search/forms/flightValues';
import type { HotelValues } from '@/search/forms/hotelValues';
import { type Position, positionOf } from '@/trips/facts/position';

import type { TripPresets } from './tripPresets';

/** What is known of a night whose price is to be tracked. */
export interface StayToTrack extends Partial<Position> {
  city: string;
  /** It comes first among those that are found. */
  hotelName?: string;
  checkin: string;
  checkout: string;
  /** Who comes along. */
  party: Party;
}

const NOWHERE = { text: '' };
const NO_FLIGHT: FlightValues = {
  from: NOWHERE,
  to: NOWHERE,
  start: '',
  end: '',
  oneWay: false,
  party: { adults: 1, children: [] },
};
const NO_STAY: HotelValues = {
  place: NOWHERE,
  start: '',
  end: '',
  rooms: [{ adults: 2, children: [] }],
  ratings: [],
};

/** Both forms of a new tracking. Each keeps what stands in it while the other is shown. */
export const createTrackingForms = (presets: TripPresets | null, stay?: StayToTrack) => ({
  flight: createFlightForm({
    ...NO_FLIGHT,
    ...(presets && { ...presets.wayOf(presets.firstLeg, NOWHERE), party: presets.party }),
    ...(stay && { party: stay.party }),
  }),
  hotel: createHotelForm({
    ...NO_STAY,
    ...(presets && { ...presets.stays[0], rooms: presets.rooms }),
    ...(stay && {
      place: { text: stay.city, ...positionOf(stay) },
      start: stay.checkin,
      end: stay.checkout,
      rooms: [stay.party],
    }),
  }),
});
