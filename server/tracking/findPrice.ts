import type {
  CruiseOfferSummary,
  FlightOfferSummary,
  HotelOfferSummary,
  PollError,
} from '../../src/records/priceTracking';
import { CABIN_CATEGORIES } from '../../src/records/cruiseSailing';
import type { HotelRoom } from '../../src/records/hotelOffer';
import { sailings } from '../offers/cruises/sailings';
import { airportsOf } from '../offers/flights/airports';
import { flightOffers } from '../offers/flights/flightSearch';
import { hotelFacts, roomsIn } from '../offers/hotels/hotelSearch';
import { readParty } from '../offers/hotels/readParty';
import { cityOf, placeById } from '../planner/guide/places';
import { english, tripWords, type TripWords } from '../planner/words/tripWords';
import { languageCodes } from '../planner/words/lexicon';
import type { Tracked, TrackedCruise, TrackedFlight, TrackedStay } from './tracked';

interface Found<Summary = FlightOfferSummary | HotelOfferSummary | CruiseOfferSummary> {
  price: number;
  summary: Summary;
}

type Answer<Summary = Found['summary']> = Found<Summary> | { error: PollError };

const gone = (code: string, location = '') => ({ error: { code, location } });
/** Who tracks the cheapest offer has lost none. */
const notFound = (isPicked: boolean) => gone(isPicked ? 'offer_not_found' : 'nothing_on_sale');

/** Who tracks one flight follows it from its own airports; others from all of the place. */
export function airportsFor(tracked: TrackedFlight, end: 'origin' | 'destination') {
  const [lat, lng] = [tracked[`${end}_lat`], tracked[`${end}_lng`]];
  const code = tracked.flight_numbers.length ? tracked[`${end}_iata`] : null;
  const picked = typeof lat === 'number' && typeof lng === 'number' ? { lat, lng } : null;
  return airportsOf(code || tracked[end], picked);
}

/** What would be searched for to find a tracked flight. */
export const flightSearchFor = (tracked: TrackedFlight, currency: string) => ({
  from: airportsFor(tracked, 'origin'),
  to: airportsFor(tracked, 'destination'),
  currency,
  date: tracked.depart_date,
  back: tracked.return_date ?? null,
  adults: tracked.adults,
  children: tracked.children_ages,
  cabin: tracked.cabin_class ?? '',
});

function flight(tracked: TrackedFlight, now: number, currency: string): Answer<FlightOfferSummary> {
  const search = flightSearchFor(tracked, currency);
  if (!search.from.length) return gone('airport_not_found', tracked.origin);
  if (!search.to.length) return gone('airport_not_found', tracked.destination);
  const pin = tracked.flight_numbers.join();
  const [offer] = flightOffers(search, now)
    .filter(({ itineraries }) => {
      const segments = itineraries.flatMap((itinerary) => itinerary.segments);
      return !pin || pin === segments.map((each) => each.carrierCode + each.number).join();
    })
    .sort((a, b) => a.price.total - b.price.total);
  if (!offer) return notFound(!!pin);
  const { price, itineraries, validatingAirlineCodes } = offer;
  return { price: price.total, summary: { price, itineraries, validatingAirlineCodes } };
}

function stay(
  tracked: TrackedStay,
  now: number,
  currency: string,
  words: TripWords,
): Answer<HotelOfferSummary> {
  const id = Number(tracked.hotel_id);
  const [found, city] = [placeById(id), cityOf(id)];
  if (found?.type !== 'hotel' || !city) return notFound(true);
  const { rooms, adults, children_ages, room_name: name, board } = tracked;
  const party = readParty({
    rooms: String(rooms),
    adults: String(adults),
    children_ages: children_ages.join(),
  });
  const wanted = { ...party, from: tracked.checkin, to: tracked.checkout, currency };
  const all = roomsIn(found.place, city, wanted, now, words);
  // The room keeps the words under which it was picked, whatever the traveller reads by now. Its name
  // may be the hotel's own, and its board in the traveller's language.
  const picked = () => {
    const spoken = languageCodes.flatMap((language) =>
      roomsIn(found.place, city, wanted, now, tripWords(language)),
    );
    const isCalled = (id: HotelRoom['offerId'], field: 'name' | 'board', words: string) =>
      !words || spoken.some((room) => room.offerId === id && room[field] === words);
    return all.find(
      ({ offerId }) => isCalled(offerId, 'name', name) && isCalled(offerId, 'board', board),
    );
  };
  const room = name || board ? picked() : all[0];
  if (!room) return notFound(!!(name || board));
  const { photos, latitude, longitude } = hotelFacts(found.place, city, words);
  return {
    price: room.price,
    summary: {
      hotel_name: tracked.hotel_name,
      room: room.name,
      board: room.board,
      price: room.price,
      currency: room.currency,
      refundable: room.refundable,
      max_occupancy: room.max_occupancy,
      photos,
      latitude,
      longitude,
      thumbnail: photos[0],
    },
  };
}

export const sailDateOf = ({ sailing_id }: TrackedCruise) => sailing_id.slice(-10);

export function sailingOn(tracked: TrackedCruise, day: string, currency: string) {
  const date = sailDateOf(tracked);
  const search = { from: date, to: date, leastNights: 0, mostNights: Infinity, regions: [] };
  return sailings(search, day, currency).find(
    ({ sailing_id }) => sailing_id === tracked.sailing_id,
  );
}

function cruise(tracked: TrackedCruise, now: number, wanted: string): Answer<CruiseOfferSummary> {
  const scraped_at = new Date(now).toISOString();
  const sailing = sailingOn(tracked, scraped_at.slice(0, 10), wanted);
  if (!sailing) return gone('cruise_sailing_not_found');
  const { cabin_prices = {}, lowest_price, booking_url, ports, taxes_included } = sailing;
  const cabin_category =
    tracked.cabin_category ||
    CABIN_CATEGORIES.find((cabin) => lowest_price && cabin_prices[cabin] === lowest_price);
  const price = cabin_category && cabin_prices[cabin_category];
  if (!price) return notFound(!!tracked.cabin_category);
  const currency = sailing.currency ?? wanted;
  const offer = { cabin_prices, cabin_category, currency, booking_url, ports, taxes_included };
  return { price, summary: { ...offer, scraped_at } };
}

/** What it costs at a moment: the same total that a search for it shows then. */
export function findPrice(
  tracked: Tracked,
  now: number,
  currency: string,
  words = english,
): Answer {
  if (tracked.kind === 'flight') return flight(tracked, now, currency);
  if (tracked.kind === 'hotel') return stay(tracked, now, currency, words);
  return cruise(tracked, now, currency);
}
