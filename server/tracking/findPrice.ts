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
import type { Watched, WatchedCruise, WatchedFlight, WatchedStay } from './watched';

export interface Found<Summary = FlightOfferSummary | HotelOfferSummary | CruiseOfferSummary> {
  price: number;
  summary: Summary;
}

export type Answer<Summary = Found['summary']> = Found<Summary> | { error: PollError };

const gone = (code = 'offer_not_found', location = '') => ({ error: { code, location } });

/** Who watches one flight follows it from its own airports; others from all of the place. */
export function airportsFor(watched: WatchedFlight, end: 'origin' | 'destination') {
  const [lat, lng] = [watched[`${end}_lat`], watched[`${end}_lng`]];
  const code = watched.flight_numbers.length ? watched[`${end}_iata`] : null;
  const picked = typeof lat === 'number' && typeof lng === 'number' ? { lat, lng } : null;
  return airportsOf(code || watched[end], picked);
}

/** What would be searched for to find a watched flight. */
export const flightSearchFor = (watched: WatchedFlight, currency: string) => ({
  from: airportsFor(watched, 'origin'),
  to: airportsFor(watched, 'destination'),
  currency,
  date: watched.depart_date,
  back: watched.return_date ?? null,
  adults: watched.adults,
  children: watched.children_ages,
  cabin: (watched.cabin_class ?? '').toLowerCase(),
});

function flight(watched: WatchedFlight, now: number, currency: string): Answer<FlightOfferSummary> {
  const search = flightSearchFor(watched, currency);
  if (!search.from.length) return gone('airport_not_found', watched.origin);
  if (!search.to.length) return gone('airport_not_found', watched.destination);
  const pin = watched.flight_numbers.join();
  const [offer] = flightOffers(search, now)
    .filter(({ itineraries }) => {
      const segments = itineraries.flatMap((itinerary) => itinerary.segments);
      return !pin || pin === segments.map((each) => each.carrierCode + each.number).join();
    })
    .sort((a, b) => a.price.total - b.price.total);
  if (!offer) return gone();
  const { price, itineraries, validatingAirlineCodes } = offer;
  return { price: price.total, summary: { price, itineraries, validatingAirlineCodes } };
}

function stay(
  watched: WatchedStay,
  now: number,
  currency: string,
  words: TripWords,
): Answer<HotelOfferSummary> {
  const id = Number(watched.hotel_id);
  const [found, city] = [placeById(id), cityOf(id)];
  if (found?.type !== 'hotel' || !city) return gone();
  const { rooms, adults, children_ages, room_name: name, board } = watched;
  const party = readParty({
    rooms: String(rooms),
    adults: String(adults),
    children_ages: children_ages.join(),
  });
  const wanted = { ...party, from: watched.checkin, to: watched.checkout, currency };
  const all = roomsIn(found.place, city, wanted, now, words);
  const isPicked = (room: HotelRoom) =>
    (!name || room.name === name) && (!board || room.board === board);
  // The room keeps the name under which it was picked, whatever the traveller reads by now.
  const picked = () => {
    for (const language of languageCodes) {
      const named = roomsIn(found.place, city, wanted, now, tripWords(language)).find(isPicked);
      if (named) return all.find(({ offerId }) => offerId === named.offerId);
    }
  };
  const room = name || board ? picked() : all[0];
  if (!room) return gone();
  const { photos, latitude, longitude } = hotelFacts(found.place, city, words);
  return {
    price: room.price,
    summary: {
      hotel_name: watched.hotel_name,
      room: room.name,
      board: room.board,
      price: room.price,
      currency: room.currency,
      refundable: room.refundable,
      max_occupancy: room.max_occupancy,
      ...{ photos, latitude, longitude },
      thumbnail: photos[0],
    },
  };
}

export const sailDateOf = ({ sailing_id }: WatchedCruise) => sailing_id.slice(-10);

export function sailingOn(watched: WatchedCruise, day: string, currency: string) {
  const date = sailDateOf(watched);
  const search = { from: date, to: date, leastNights: 0, mostNights: Infinity, regions: [] };
  return sailings(search, day, currency).find(
    ({ sailing_id }) => sailing_id === watched.sailing_id,
  );
}

function cruise(watched: WatchedCruise, now: number, wanted: string): Answer<CruiseOfferSummary> {
  const scraped_at = new Date(now).toISOString();
  const sailing = sailingOn(watched, scraped_at.slice(0, 10), wanted);
  if (!sailing) return gone('cruise_sailing_not_found');
  const { cabin_prices = {}, lowest_price, booking_url, ports, taxes_included } = sailing;
  const cabin_category =
    watched.cabin_category ||
    CABIN_CATEGORIES.find((cabin) => lowest_price && cabin_prices[cabin] === lowest_price);
  const price = cabin_category && cabin_prices[cabin_category];
  if (!price) return gone();
  const currency = sailing.currency ?? wanted;
  const offer = { cabin_prices, cabin_category, currency, booking_url, ports, taxes_included };
  return { price, summary: { ...offer, scraped_at } };
}

/** What it costs at a moment: the same total that a search for it shows then. */
export function findPrice(
  watched: Watched,
  now: number,
  currency: string,
  words = english,
): Answer {
  if (watched.kind === 'flight') return flight(watched, now, currency);
  if (watched.kind === 'hotel') return stay(watched, now, currency, words);
  return cruise(watched, now, currency);
}
