import { Hono } from 'hono';
import type { AgencyPackage, FeedRecommendation } from '@/records/agencyPackage';
import type { Call, ServerEnv } from '../../core/backend';
import { jsonBody, signedIn, todayOf, wholeNumber, wordsFor } from '../../core/caller';
import { Refusal } from '../../core/refusal';
import { nameFor } from '../../trips/nameFor';
import { ownTripOf } from '../../trips/tripAccess';
import { type StoredTrip, tripsOf } from '../../trips/trips';
import { groupTripOf } from '../departures/groupTrip';
import { tourChoicesOf } from './tourChoices';
import { toursFor, type TourWish } from './tourMatch';

export const recommendationRoutes = new Hono<ServerEnv>();

const PREFERENCES = '/api/mobile/user_preferences';
const RECOMMENDED = '/api/mobile/package_recommendations';
const MOST = 3;
/** An entry of the feed is a tour for a trip. Its id names both. */
const TOURS = 100_000;

const choices = (call: Call) => tourChoicesOf(call.get('backend'));

export function wishOfTrip({ record }: StoredTrip, language: string): TourWish {
  const { country_codes, from_date, no_of_days, no_of_adults, no_of_kids } = record;
  return {
    countries: country_codes ?? [],
    start_on: from_date ?? null,
    days: no_of_days ?? null,
    travelers: (no_of_adults ?? 1) + (no_of_kids ?? 0),
    ages: record.children_ages ?? [],
    language,
    budget_cents: null,
  };
}

/** A search may show a tour to another country at another time. To a trip it has nothing to say. */
const hasToDoWithTrip = ({ differences }: AgencyPackage) =>
  !differences?.includes('nearby_region') || !differences.includes('other_dates');

/** None for a trip that an agency leads already, or that is over. */
function recommended(call: Call, trip: StoredTrip): AgencyPackage[] {
  const backend = call.get('backend');
  const isOver = (trip.record.to_date ?? '9999') < todayOf(call);
  if (isOver || groupTripOf(backend, trip.id) || !choices(call).isOn(signedIn(call).id)) return [];
  return toursFor(backend, wishOfTrip(trip, wordsFor(call).language))
    .filter(hasToDoWithTrip)
    .filter(({ id }) => !choices(call).isDismissed(trip.id, id))
    .slice(0, MOST);
}

recommendationRoutes.get(PREFERENCES, (call) => {
  const package_recommendations_enabled = choices(call).isOn(signedIn(call).id);
  return call.json({ user: { package_recommendations_enabled } });
});

recommendationRoutes.patch(PREFERENCES, async (call) => {
  const { id } = signedIn(call);
  const { user } = (await jsonBody(call)) as { user?: Record<string, unknown> };
  const isOn = user?.package_recommendations_enabled;
  if (typeof isOn !== 'boolean') throw new Refusal(422, 'This is no preference');
  choices(call).turn(id, isOn);
  return call.json({ user: { package_recommendations_enabled: isOn } });
});

recommendationRoutes.get(RECOMMENDED, (call) => {
  const trip = ownTripOf(call, wholeNumber(call.req.query('user_trip_preference_id')));
  return call.json({ packages: recommended(call, trip) });
});

recommendationRoutes.get(`${RECOMMENDED}/feed`, (call) => {
  const { id: accountId } = signedIn(call);
  const today = todayOf(call);
  const words = wordsFor(call);
  const found = new Map<number, FeedRecommendation>();
  const planned = tripsOf(call.get('backend'))
    .ofOwner(accountId, 'user_trip')
    .filter(({ making, record }) => !making && (record.from_date ?? '') > today);
  for (const trip of planned) {
    const tour = recommended(call, trip).find(({ id }) => !found.has(id));
    if (!tour) continue;
    found.set(tour.id, {
      id: trip.id * TOURS + tour.id,
      reason: { kind: 'trip', trip_name: nameFor(trip, words), start_on: trip.record.from_date },
      package: tour,
    });
  }
  return call.json({
    enabled: choices(call).isOn(accountId),
    recommendations: [...found.values()].slice(0, MOST),
  });
});

recommendationRoutes.post(`${RECOMMENDED}/dismiss`, async (call) => {
  const { id, package_id, user_trip_preference_id } = await jsonBody(call);
  const entry = wholeNumber(String(id));
  const tripId = entry ? Math.floor(entry / TOURS) : wholeNumber(String(user_trip_preference_id));
  const tourId = entry ? entry % TOURS : wholeNumber(String(package_id));
  choices(call).dismiss(ownTripOf(call, tripId).id, tourId);
  return call.json({ success: true });
});
