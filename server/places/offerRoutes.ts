/*
 * Answers searches for activities and restaurants near a place, and gives details of restaurants
 * by id. A search first turns coordinates or a name into a centre, then filters the guide's
 * entries, sorts them by distance and shapes them into the app's records. Activities are narrowed
 * further by opening days, by children in the party and by the taste of the trip the search
 * belongs to. An activity search without a usable centre is refused, while a restaurant search
 * then finds nothing. No state is kept here between requests.
 */
import { Hono } from 'hono';
import type { Activity } from '../../src/records/activity';
import type { Restaurant } from '../../src/records/restaurant';
import type { Call, ServerEnv } from '../core/backend';
import { jsonBody, wordsFor } from '../core/caller';
import { Refusal } from '../core/refusal';
import { say } from '../planner/words/said';
import { languageCodes, wordsOf } from '../changes/read/words/wordsOf';
import { bringsChildren, isForAdults } from '../offers/familyTrip';
import { positionOf } from '../offers/readQuery';
import { addDays, daysFromTo, frameOf } from '../planner/guide/calendar';
import { kilometres, type Position } from '../planner/guide/distance';
import { parsedHours } from '../planner/guide/hoursRecord';
import { feeds } from '../planner/guide/diets';
import { serves } from '../planner/guide/dishes';
import { closedWeekdays, type DayFrame, windowsOn } from '../planner/guide/openHours';
import { placeRecord } from '../planner/guide/placeRecord';
import { allCities, cityOf, placeById } from '../planner/guide/places';
import type { DayTrip, Restaurant as GuideRestaurant, Sight } from '../planner/guide/places.types';
import { plainText } from '../planner/words/plainText';
import { isFor } from '../planner/days/sightWorth';
import { PRICES } from '../planner/days/tripCost';
import { roughPrice } from '../planner/guide/money';
import { placeSought } from '../planner/reading/placeSought';
import { readDiets } from '../planner/reading/readDiets';
import { readRequest } from '../planner/reading/readRequest';
import type { Taste } from '../planner/reading/wish.types';
import { ownRequest } from '../trips/ownWishes';
import { tripsOf } from '../trips/trips';
import { isDate } from '../core/dates';
import { searchPlaces } from './placeIndex';

/** What partners sell near a place, from the guide: it knows no ratings, and prices only roughly. */
export const offerRoutes = new Hono<ServerEnv>();

/** As far as people go for a day. */
const DAY_TRIP_KM = 80;
/** For a table tonight. */
const ACROSS_TOWN_KM = 15;

/** The page that stands in for the partner's. */
const partner = (site: string, parameter: string, ...words: string[]) =>
  `/partners/${site}?${new URLSearchParams({ [parameter]: words.join(' ') })}`;

/** A position, or a place by its name. Who types only begins with it. */
function centreOf({ latitude, longitude, location = '' }: Record<string, unknown>) {
  // Missing coordinates arrive as the text "undefined"; without a position the name decides.
  const position = positionOf(String(latitude), String(longitude));
  if (position) return position;
  const name = String(location);
  const sought = placeSought(name);
  // A name in which cities were recognised is settled here, even if that yields null. Otherwise
  // the index is asked first, and what placeSought found is the last resort.
  if (sought?.cities.length) return sought.at ?? null;
  return searchPlaces(name, { kinds: [], near: null })[0] ?? sought?.at ?? null;
}

const nearestFirst =
  (centre: Position) =>
  (a: Position, b: Position): number =>
    kilometres(centre, a) - kilometres(centre, b);

type Sold = Sight | DayTrip;

/**
 * The price of a sight is a step, not an amount: it picks an entry from the dollars listed for its
 * type. The id must be one the guide knows.
 */
const dollarsOf = ({ id, price }: Sold) => PRICES[placeById(id)!.type].dollars[price];

/** From where one sets out until one is back there. */
const minutesOf = (sight: Sold) =>
  sight.minutes + ('travel_minutes' in sight ? 2 * sight.travel_minutes : 0);

/** Any other order begins with what is nearest. */
const ORDERS: Record<string, (a: Sold, b: Sold) => number> = {
  PRICE_LOW_TO_HIGH: (a, b) => dollarsOf(a) - dollarsOf(b),
  PRICE_HIGH_TO_LOW: (a, b) => dollarsOf(b) - dollarsOf(a),
  // Counts the way there and back: 300 minutes at the goal and 60 of travel make 420.
  ITINERARY_DURATION: (a, b) => minutesOf(a) - minutesOf(b),
};

const MOST_DAYS = 14;

/** The days on which somebody wants to go; none when any day will do. */
function daysFor({ start_date: start, end_date: end }: Record<string, string>): DayFrame[] {
  // Without a valid start the end date is ignored, and an empty list means that opening hours
  // don't matter.
  if (!isDate(start)) return [];
  // An end that is missing, invalid or not after the start leaves just the first day. From 10 to
  // 12 May last is 2, which makes three days.
  const last = isDate(end) && end > start ? daysFromTo(start, end) : 0;
  const count = Math.min(last + 1, MOST_DAYS);
  return Array.from({ length: count }, (_, i) => frameOf(addDays(start, i)));
}

/** What the caller likes on the trip for whose day they look; none when they search by themselves. */
function tasteOnTrip(call: Call): Taste | null {
  const backend = call.get('backend');
  // Without a trip_id this looks for trip 0.
  const trip = tripsOf(backend).get(Number(call.req.query('trip_id') ?? 0));
  // The trip of another account must not shape the results, so its taste is never read.
  const isOwn = trip && trip.owner === call.get('account')?.id;
  const request = isOwn && ownRequest(trip);
  const read = request && readRequest(request);
  // Null also when the request could not be read as a wish; the search then skips the filter by
  // taste.
  return read && 'wish' in read ? read.wish.taste : null;
}

offerRoutes.get('/activities/search', (call) => {
  const { start = '1', count = '10', sort = '', locale } = call.req.query();
  const currency = call.get('account')?.user.preferred_currency;
  const words = wordsFor(call);
  const centre = centreOf(call.req.query());
  // Measured to the city, not to its sights, so a sight may lie a little farther away than the
  // limit.
  const cities = centre ? allCities().filter((city) => kilometres(centre, city) < DAY_TRIP_KM) : [];
  // An unknown place and one too far from all cities get the same refusal.
  if (!centre || !cities.length) {
    throw new Refusal(422, say('nothing_sold_there'), { error_type: 'location_too_far' });
  }
  const days = daysFor(call.req.query());
  // One open day among those asked for is enough.
  const isOpen = (sight: Sold) => !days.length || days.some((day) => windowsOn(sight, day).length);
  const { start_date: date } = call.req.query();
  const isFamily = bringsChildren(call.get('backend'), call.get('account')?.id, centre, date);
  const taste = tasteOnTrip(call);
  // Sights without a price are left out, but day trips are not tested for one. The second sort is
  // stable: equal prices or durations stay nearest first, and an unknown order compares everything
  // as equal and so changes nothing.
  const open = cities
    .flatMap(({ sights, day_trips }) => [...sights.filter(({ price }) => price > 0), ...day_trips])
    .filter(isOpen)
    .filter((sight) => !isFamily || !isForAdults(sight))
    .filter((sight) => !taste || isFor(sight, taste))
    .sort(nearestFirst(centre))
    .sort(ORDERS[sort] ?? (() => 0));
  // start counts from 1: 11 with a count of 10 gives slice(10, 20). Zero, negative numbers and
  // text that is no number all begin at the first entry.
  const first = Math.max(1, Number(start) || 1) - 1;
  const activities = open.slice(first, first + (Number(count) || 10)).map((sight): Activity => ({
    id: sight.id,
    title: sight.name,
    latitude: sight.lat,
    longitude: sight.lng,
    images: [{ url: `/pictures/place/${sight.id}.png`, is_hero: true }],
    duration: words.duration(minutesOf(sight)),
    parsed_open_hours: parsedHours(sight),
    price: { formatted: roughPrice(dollarsOf(sight), currency, locale) },
    affiliate_url: partner('www.viator.com/searchResults/all', 'text', sight.name),
  }));
  // Counted before the page is cut out, so that the caller knows when it has everything.
  return call.json({ activities, total_count: open.length });
});

/** Whoever names a kitchen or a dish gets no other, in any language. */
function cooks(like: string): (place: GuideRestaurant) => boolean {
  // An empty wish lets every restaurant through, because any cuisine includes the empty text.
  const said = plainText(like);
  // Looks the text up in the phrases of all languages and keeps only the meanings that are dishes.
  const dishes = languageCodes
    .flatMap((code) => wordsOf(code).phrases.get(said) ?? [])
    .flatMap(({ is, value }) => (is === 'dish' ? String(value) : []));
  const { diets } = readDiets(said);
  return (place) =>
    plainText(place.cuisine).includes(said) ||
    dishes.some((dish) => serves(place, dish)) ||
    (diets.length > 0 && feeds(place, diets));
}

function restaurantsNear(asked: Record<string, unknown>): Restaurant[] {
  // Values are strings from a query but may be numbers from a JSON body, hence the Number calls
  // below.
  const { radius = ACROSS_TOWN_KM, cuisine = '', count } = asked;
  const centre = centreOf(asked);
  // No refusal here, unlike the search for activities.
  if (!centre) return [];
  // Restaurants of all cities are measured one by one, and one exactly at the radius still counts.
  // Without a usable count the slice runs to the end.
  return allCities()
    .flatMap((city) => city.restaurants)
    .filter((one) => kilometres(centre, one) <= Number(radius))
    .filter(cooks(String(cuisine)))
    .sort(nearestFirst(centre))
    .slice(0, Number(count) || undefined)
    .map((one): Restaurant => ({
      location_id: one.id,
      name: one.name,
      latitude: one.lat,
      longitude: one.lng,
      cuisine: [one.cuisine],
      price_level: '$'.repeat(one.price),
      parsed_open_hours: parsedHours(one),
    }));
}

offerRoutes.get('/restaurants/search', (call) =>
  call.json({ restaurants: restaurantsNear(call.req.query()) }),
);
offerRoutes.post('/restaurants/search', async (call) =>
  call.json({ restaurants: restaurantsNear(await jsonBody(call)) }),
);

const WEEKDAYS = {
  mon: 'Mondays',
  tue: 'Tuesdays',
  wed: 'Wednesdays',
  thu: 'Thursdays',
  fri: 'Fridays',
  sat: 'Saturdays',
  sun: 'Sundays',
};
/**
 * Joins in the British way: "Mondays, Tuesdays and Wednesdays".
 */
const listed = new Intl.ListFormat('en-GB');

function detailsOf(id: unknown): Partial<Restaurant> | { error: string } {
  const found = placeById(Number(id));
  const city = cityOf(Number(id));
  // Ids are shared with sights and other places, so the type is checked too; the opening days and
  // summary below are read from a restaurant.
  if (found?.type !== 'restaurant' || !city) return { error: 'Restaurant not found' };
  const { name, summary } = found.place;
  const closed = closedWeekdays(found.place).map((day) => WEEKDAYS[day]);
  return {
    description: closed.length ? `Closed on ${listed.format(closed)}. ${summary}` : summary,
    address: placeRecord(found, city).formatted_address,
    photos: [{ url: `/pictures/place/${found.place.id}.png` }],
    booking_url: partner('www.opentable.com/s', 'term', name, city.city),
    tripadvisor_url: partner('www.tripadvisor.com/Search', 'q', name, city.city),
  };
}

offerRoutes.post('/restaurants/batch_details', async (call) => {
  const { location_ids: ids } = await jsonBody(call);
  // Anything but a list gives empty details rather than an error.
  const asked: unknown[] = Array.isArray(ids) ? ids : [];
  // Keyed by the id as sent, turned into text; an id sent twice appears once.
  return call.json({ details: Object.fromEntries(asked.map((id) => [id, detailsOf(id)])) });
});
