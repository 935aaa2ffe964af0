import { Hono } from 'hono';
import type { Activity } from '../../src/records/activity';
import type { Restaurant } from '../../src/records/restaurant';
import type { ServerEnv } from '../core/backend';
import { jsonBody } from '../core/caller';
import { Refusal } from '../core/refusal';
import { frameOf } from '../planner/guide/calendar';
import { kilometres, type Position } from '../planner/guide/distance';
import { closedWeekdays, windowsOn } from '../planner/guide/openHours';
import { placeRecord } from '../planner/guide/placeRecord';
import { allCities, cityOf, placeById } from '../planner/guide/places';
import { plainText } from '../planner/words/plainText';
import { PRICES } from '../planner/days/tripCost';
import { roughPrice } from '../planner/guide/money';
import { searchPlaces } from './placeIndex';

/** What partners sell near a place, from the guide: it knows no ratings, and prices only roughly. */
export const offerRoutes = new Hono<ServerEnv>();

/** As far as people go for a day. */
const DAY_TRIP_KM = 80;

const partner = (site: string, parameter: string, ...words: string[]) =>
  `https://${site}?${new URLSearchParams({ [parameter]: words.join(' ') })}`;

function positionIn(asked: Record<string, unknown>): Position | null {
  const [lat, lng] = [asked.latitude, asked.longitude].map((value) => parseFloat(String(value)));
  return Number.isFinite(lat) && Number.isFinite(lng) ? { lat: lat!, lng: lng! } : null;
}

const nearestFirst =
  (centre: Position) =>
  (a: Position, b: Position): number =>
    kilometres(centre, a) - kilometres(centre, b);

offerRoutes.get('/activities/search', (call) => {
  const { start_date: date = '', start = '1', count = '10', locale } = call.req.query();
  const currency = call.get('account')?.user.preferred_currency;
  const centre = positionIn(call.req.query());
  if (!centre || !/^\d{4}-\d\d-\d\d$/.test(date)) {
    throw new Refusal(400, 'Send "latitude", "longitude" and "start_date"');
  }
  const cities = allCities().filter((city) => kilometres(centre, city) < DAY_TRIP_KM);
  if (!cities.length) {
    throw new Refusal(422, 'No activities here', { error_type: 'location_too_far' });
  }
  const open = cities
    .flatMap(({ sights, day_trips }) => [...sights.filter(({ price }) => price > 0), ...day_trips])
    .filter((sight) => windowsOn(sight, frameOf(date)).length > 0)
    .sort(nearestFirst(centre));
  const first = Math.max(1, Number(start) || 1) - 1;
  const activities = open.slice(first, first + (Number(count) || 10)).map((sight): Activity => {
    const { type } = placeById(sight.id)!;
    return {
      id: sight.id,
      title: sight.name,
      images: [{ url: `/pictures/place/${sight.id}.png`, is_hero: true }],
      price: { formatted: roughPrice(PRICES[type]!.dollars[sight.price]!, currency, locale) },
      affiliate_url: partner('www.viator.com/searchResults/all', 'text', sight.name),
    };
  });
  return call.json({ activities, total_count: open.length });
});

/** A position, or a place by its name. Whoever names a kitchen gets no other. */
function restaurantsNear(asked: Record<string, unknown>): Restaurant[] {
  const { location = '', radius = 3.5, cuisine = '' } = asked;
  const centre = positionIn(asked) ?? searchPlaces(String(location), { kinds: [], near: null })[0];
  if (!centre) return [];
  return allCities()
    .flatMap((city) => city.restaurants)
    .filter((one) => kilometres(centre, one) <= Number(radius))
    .filter((one) => plainText(one.cuisine).includes(plainText(String(cuisine))))
    .sort(nearestFirst(centre))
    .map(({ id, name, lat, lng, cuisine, price }): Restaurant => ({
      location_id: id,
      name,
      latitude: lat,
      longitude: lng,
      cuisine: [cuisine],
      price_level: '$'.repeat(price),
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
const listed = new Intl.ListFormat('en-GB');

function detailsOf(id: unknown): Partial<Restaurant> | { error: string } {
  const found = placeById(Number(id));
  const city = cityOf(Number(id));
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
  const asked: unknown[] = Array.isArray(ids) ? ids : [];
  return call.json({ details: Object.fromEntries(asked.map((id) => [id, detailsOf(id)])) });
});
