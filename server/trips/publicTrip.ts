import type { DayItinerary, Trip } from '../../src/records/trip';

/** A day of a shared trip as strangers see it: without reservations, flights and their numbers. */
export function publicDay({
  arrival_flight_no: _there,
  departure_flight_no: _home,
  arrival_flight_status: _landing,
  departure_flight_status: _leaving,
  ...day
}: DayItinerary): DayItinerary {
  const { confirmation_number: _number, source, ...stay } = day.stay ?? {};
  return {
    ...day,
    editable: false,
    destinations: day.destinations?.map((stop) => ({ ...stop, booking: null })),
    ...(day.stay && { stay: { ...stay, source: source === 'booking' ? null : source } }),
  };
}

/** A shared trip as strangers see it: nothing of its owner's bookings, prices and alerts. */
export function publicTrip(trip: Trip): Trip {
  const {
    user_id: _owner,
    client_key: _press,
    user: _user,
    booking_documents: _documents,
    price_trackings: _prices,
    tracking_setup: _tracking,
    post_plan: _run,
    children_ages: _ages,
    arrival_from: _from,
    arrival_to: _to,
    departure_from: _back,
    departure_to: _home,
    watch_over_me_share_token: _watch,
    watch_over_me_url: _watchAddress,
    ...open
  } = trip;
  return {
    ...open,
    type: 'public_trip',
    day_itineraries: trip.day_itineraries?.map(publicDay),
    trip_sections: trip.trip_sections?.map((section) => ({
      ...section,
      day_itineraries: section.day_itineraries?.map(publicDay),
    })),
  };
}
