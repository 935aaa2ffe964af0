/*
 * Serves the requests that open, confirm, cancel and list bookings of flights and hotels, and
 * keeps the owner's trips in line with them. Opening one checks the account, the offer and the
 * people, then leaves a pending purchase in the bookings store; confirming settles it. Confirming
 * and cancelling go through all the user's trips again, while a middleware does the same for a
 * single trip whenever it is read or changed.
 */
import { Hono } from 'hono';
import { priceBreakdown } from '@/records/cardFee';
import { childAgeOn, partyKey, partyOfAges } from '@/records/partyAges';
import type { Account, Backend, Call, ServerEnv } from '../core/backend';
import { fullAccount, idParam, jsonBody, textField, todayOf, wholeNumber } from '../core/caller';
import { notFound, Refusal } from '../core/refusal';
import { say } from '../planner/words/said';
import type { TextKey } from '../planner/words/tripWords';
import { isDate } from '../core/dates';
import { type StoredTrip, tripsOf } from '../trips/trips';
import { flyAsBooked } from './bookedFlights';
import { sleepAsBooked } from './bookedNights';
import { bookedStay } from './bookedStay';
import { type Bookings, bookingsOf, type Kind, type NewBooking } from './bookings';
import { soldOffersOf } from './soldOffers';

/** What is booked and paid in the app. Each booking is charged by the backend's own price. */
export const bookingRoutes = new Hono<ServerEnv>();

type Fields = Record<string, unknown>;

const MOST_GUESTS = 8;

/** Booking in the app is still being tried out. */
function mayBook(call: Call): Account {
  const account = fullAccount(call);
  // Only opening a booking asks for an admin. Listing, confirming and cancelling need just a full
  // account.
  if (!account.user.is_admin) throw new Refusal(403, 'This account can’t book in the app');
  return account;
}

/**
 * It returns the refusal instead of throwing it, so callers must write `throw` themselves; that
 * also lets TypeScript narrow the checked value afterwards.
 */
const refuse = (key: TextKey) => new Refusal(422, say(key));

/** The offer of a request, at the price that the card is charged. */
function offerOf(call: Call, body: Fields) {
  // The request only names the offer. Price and contents come from what the backend kept, so an
  // amount sent along has no effect.
  const offer = soldOffersOf(call.get('backend')).find(textField(body, 'offer_id'));
  if (!offer) throw refuse('offer_expired');
  const { total, currency } = offer;
  return { ...offer, price: { total_amount: priceBreakdown(total).total, currency } };
}

/**
 * Anything but a list counts as empty and is refused, as are a null entry and a field that is
 * blank after trimming.
 */
function peopleOf(list: unknown, fields: string[]): Fields[] {
  const people = Array.isArray(list) ? (list as Fields[]) : [];
  const isNamed = (one: Fields | null) =>
    one && fields.every((name) => textField(one, name).trim());
  if (!people.length || !people.every(isNamed)) throw refuse('booking_wrong_people');
  return people;
}

/** What tells one purchase from another: friends may take the same flight. */
const purchaseOf = (offerId: string, people: Fields[]) =>
  JSON.stringify([
    offerId,
    ...people
      .map((one) =>
        ['given_name', 'family_name', 'born_on']
          .map((name) => textField(one, name).trim().toLowerCase())
          .join(' '),
      )
      .sort(),
  ]);

/** From the second phone on, the same purchase goes on where it is. */
function begin<K extends Kind>(call: Call, userId: number, kind: K, about: NewBooking<K>) {
  const answer = bookingsOf(call.get('backend')).begin(userId, kind, about);
  if (!answer) throw refuse('offer_expired');
  // A purchase that is pending or paid passes on with its client secret, so the phone can still
  // pay or confirm it. Only a booked one stops here.
  if (answer.booking.status === 'booked')
    throw new Refusal(409, 'This is booked already', { error_code: 'already_booked' });
  return call.json(answer);
}

bookingRoutes.post('/flight_bookings', async (call) => {
  const { id } = mayBook(call);
  const body = await jsonBody(call);
  const { flight, price } = offerOf(call, body);
  // The id of a hotel offer is found too but has no flight, so it is refused like an expired one.
  if (!flight) throw refuse('offer_expired');
  const people = peopleOf(body.passengers, ['given_name', 'family_name', 'born_on', 'email']);
  const today = todayOf(call);
  // Compared as text: "1900-01-01" is greater than "1900" and passes, "1899-12-31" doesn't.
  // Somebody born today is possible.
  const isPossible = (date: string) => isDate(date) && date <= today && date >= '1900';
  if (!people.every((one) => isPossible(textField(one, 'born_on'))))
    throw refuse('booking_wrong_birth_date');
  // Stopovers are left out: London to Paris to Athens becomes one slice from London to Athens,
  // leaving when the first segment does.
  const slices = flight.itineraries.map(({ segments }) => ({
    origin: segments[0].departure.iataCode,
    destination: segments.at(-1)!.arrival.iataCode,
    departing_at: segments[0].departure.at,
  }));
  // Ages count on the day of the first departure, not today, since a child may have a birthday
  // before the flight. The birth dates must have been checked by now.
  const ages = people.map((one) => childAgeOn(textField(one, 'born_on'), slices[0].departing_at));
  const { itineraries, party } = flight;
  // The people named must make up the same party that the offer holds, or they would fly at a
  // price for others.
  if (partyKey(partyOfAges(ages)) !== partyKey(party)) throw refuse('booking_wrong_people');
  const purchase = purchaseOf(textField(body, 'offer_id'), people);
  return begin(call, id, 'flight', {
    ...price,
    offer_summary: { slices },
    purchase,
    itineraries,
    adults: party.adults,
  });
});

bookingRoutes.post('/hotel_bookings', async (call) => {
  const { id } = mayBook(call);
  const body = await jsonBody(call);
  const { price, refundable, hotelId } = offerOf(call, body);
  if (!hotelId) throw refuse('offer_expired');
  const people = peopleOf(body.guests, ['given_name', 'family_name', 'email']);
  const occupancy = Number(body.occupancy);
  // Written as a negation on purpose: a missing occupancy becomes NaN, which fails both
  // comparisons and is refused. Asking for `< 1 || > MOST_GUESTS` would let it through.
  if (!(occupancy >= 1 && occupancy <= MOST_GUESTS)) throw refuse('booking_wrong_people');
  const hotel_summary = bookedStay(body.hotel_summary);
  if (!hotel_summary)
    throw new Refusal(422, 'Say in "hotel_summary" which nights are booked where');
  const about = {
    ...price,
    hotel_summary,
    refundable,
    hotelId,
    purchase: purchaseOf(textField(body, 'offer_id'), people),
  };
  return begin(call, id, 'hotel', about);
});

/** A trip sleeps and flies as is booked by now. `latest` is what has just been booked. */
function followBookings(backend: Backend, trip: StoredTrip, latest?: Bookings[Kind]): void {
  flyAsBooked(backend, trip);
  sleepAsBooked(backend, trip, latest);
}

const ONE_TRIP = '/users/:userId/user_trip_preferences/:preferenceId{\\d+}';

/** A trip may be planned, moved or changed after its flight or its hotel was booked. */
bookingRoutes.use(`${ONE_TRIP}/*`, async (call, next) => {
  // A read brings the trip up to date first, so that its answer shows the present bookings. A
  // change runs first, so that the bookings are applied to its result.
  const isReading = call.req.method === 'GET';
  if (!isReading) await next();
  // Fetched after a change has run, not before, or an old state of the trip would be worked on. A
  // trip that is gone by then is skipped.
  const trip = tripsOf(call.get('backend')).get(wholeNumber(call.req.param('preferenceId')));
  const isOwn = trip?.kind === 'user_trip' && trip.owner === call.get('account')?.id;
  if (isOwn) followBookings(call.get('backend'), trip);
  if (isReading) await next();
});

for (const kind of ['flight', 'hotel'] satisfies Kind[]) {
  bookingRoutes.get(`/${kind}_bookings`, (call) => {
    const bookings = bookingsOf(call.get('backend')).ofUser(fullAccount(call).id, kind);
    return call.json({ bookings });
  });

  bookingRoutes.post(`/${kind}_bookings/:id/confirm`, (call) => {
    const backend = call.get('backend');
    const { id: userId } = fullAccount(call);
    const booking = bookingsOf(backend).confirm(userId, kind, idParam(call, 'id'));
    if (!booking) throw notFound('Booking');
    // Confirming leaves a booking booked, cancelled or failed. A cancelled one gets its own answer
    // here, so the next check is about money that never came.
    if (booking.status === 'cancelled') throw new Refusal(410, say('booking_cancelled'));
    if (booking.status !== 'booked')
      throw new Refusal(402, say('payment_not_made'), { error_code: 'not_paid' });
    // The booking goes along as the latest, which lets its room replace even a bed that was chosen
    // or removed by hand.
    for (const trip of tripsOf(backend).ofOwner(userId, 'user_trip'))
      followBookings(backend, trip, booking);
    return call.json({ booking });
  });

  bookingRoutes.post(`/${kind}_bookings/:id/cancel`, (call) => {
    const backend = call.get('backend');
    const { id: userId } = fullAccount(call);
    const booking = bookingsOf(backend).cancel(userId, kind, idParam(call, 'id'));
    if (!booking) throw notFound('Booking');
    // Still booked after cancelling means that the stay or flight has begun, so nothing was
    // refunded.
    if (booking.status === 'booked') throw new Refusal(409, say('booking_begun'));
    // No latest booking is passed: beds chosen by hand stay, and only nights that showed the
    // cancelled room change.
    for (const trip of tripsOf(backend).ofOwner(userId, 'user_trip')) followBookings(backend, trip);
    return call.json({ booking });
  });
}
