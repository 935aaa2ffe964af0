import { Hono } from 'hono';
import type { DatePriceEntry } from '../../../src/records/flightOffer';
import type { HotelDetails, HotelOffer } from '../../../src/records/hotelOffer';
import type { Call, ServerEnv } from '../../core/backend';
import { wholeNumber, wordsFor } from '../../core/caller';
import { notFound, Refusal } from '../../core/refusal';
import { say } from '../../planner/words/said';
import { addDays, daysFromTo } from '../../planner/guide/calendar';
import { cityOf, placeById } from '../../planner/guide/places';
import type { CityRecord } from '../../planner/guide/places.types';
import { around, placeSought } from '../../planner/reading/placeSought';
import { isDate } from '../../core/dates';
import { daysAround, soonKnown } from '../dateStrip';
import { localDate } from '../localTime';
import { positionOf, wholeNumbers } from '../readQuery';
import { hotelFacts, hotelOffers, roomsIn, type Stay } from './hotelSearch';
import { readParty } from './readParty';

/** The guide's hotels, with prices that nobody asks for. Criteria come with each call, and none is kept. */
export const hotelRoutes = new Hono<ServerEnv>();

const MOST_NIGHTS = 90;

function readStay(call: Call, { timezone }: CityRecord) {
  const { check_in_date: from = '', check_out_date: to = '', currency } = call.req.query();
  const now = call.get('backend').now();
  const today = localDate(now, timezone);
  const nights = isDate(from) && isDate(to) && from >= today ? daysFromTo(from, to) : 0;
  if (nights < 1 || nights > MOST_NIGHTS) {
    throw new Refusal(422, say('hotel_wrong_dates'));
  }
  const stay: Stay = {
    from,
    to,
    ...readParty(call.req.query()),
    currency: currency || call.get('account')?.user.preferred_currency,
  };
  return { stay, today, now };
}

const totalOf = ({ offers }: HotelOffer) => offers[0]?.price.total ?? Infinity;

function readSearch(call: Call) {
  const { city: text = '', latitude, longitude, ratings } = call.req.query();
  const picked = positionOf(latitude, longitude);
  const { cities } = (picked ? around(picked) : placeSought(text)) ?? { cities: [] };
  const words = wordsFor(call);
  if (!cities.length) throw new Refusal(422, say('nothing_sold_there'));
  const { stay, today, now } = readStay(call, cities[0]);
  /** The cheapest first, and those without a free room last. */
  const offersFor = (wanted: Stay): HotelOffer[] =>
    cities
      .flatMap((city) => hotelOffers(city, wholeNumbers(ratings), wanted, now, words))
      .sort((a, b) => totalOf(a) - totalOf(b) || 0);
  return { stay, today, offersFor };
}

hotelRoutes.get('/hotels/search', (call) => {
  const { stay, offersFor } = readSearch(call);
  return call.json({ hotels: offersFor(stay) });
});

hotelRoutes.get('/hotels/date_prices', (call) => {
  const { stay, today, offersFor } = readSearch(call);
  const nights = daysFromTo(stay.from, stay.to);
  const entries = daysAround(stay.from, today).map((date): DatePriceEntry => {
    const to = addDays(date, nights);
    const [cheapest] = offersFor({ ...stay, from: date, to });
    const price = cheapest?.offers[0]?.price;
    const about = { date, search: { check_in_date: date, check_out_date: to } };
    if (!price) return { ...about, status: 'none' };
    return { ...about, status: 'ready', price: price.total, currency: price.currency };
  });
  return call.json(soonKnown(call, stay.from, entries));
});

hotelRoutes.get('/hotels/details', (call) => {
  const id = wholeNumber(call.req.query('hotel_id'));
  const [found, city] = [placeById(id), cityOf(id)];
  if (found?.type !== 'hotel' || !city) throw notFound('Hotel');
  const { stay, now } = readStay(call, city);
  const words = wordsFor(call);
  const hotel: HotelDetails = {
    ...hotelFacts(found.place, city, words),
    rooms: roomsIn(found.place, city, stay, now, words),
  };
  return call.json({ hotel });
});
