import { Hono } from 'hono';
import type { Agency, ReviewEligibility } from '@/records/agency';
import type { Call, ServerEnv } from '../../core/backend';
import { jsonBody, signedIn, textField, todayOf, wholeNumber } from '../../core/caller';
import { once } from '../../core/once';
import { notFound, Refusal } from '../../core/refusal';
import { tripsOf } from '../../trips/trips';
import { groupTripOf } from '../departures/groupTrip';
import { reviewsOf } from './reviews';
import { agencyWith, packageOf, profileOf, toursOf } from './tours';

export const agencyRoutes = new Hono<ServerEnv>();

const LONGEST_REVIEW = 3000;

agencyRoutes.get('/api/mobile/agencies/:slug', (call) => {
  const agency = agencyWith('slug', call.req.param('slug'));
  if (!agency) throw notFound('Agency');
  const backend = call.get('backend');
  const reviews = reviewsOf(backend).all(agency);
  const rating = reviewsOf(backend).rating(agency);
  const { about, reply_hours } = profileOf(agency);
  const { id, slug, name, logo_url } = agency;
  return call.json({
    id,
    slug,
    name,
    logo_url,
    about,
    reply_hours,
    rating,
    reviews,
    reviews_count: reviews.length,
    packages: toursOf(agency).map((tour) => packageOf(backend, agency, tour, rating)),
  } satisfies Agency);
});

/** Whose group the caller's trip was, and whether it may be reviewed now. */
function reviewedTrip(call: Call, id: number) {
  const backend = call.get('backend');
  const isOwn = tripsOf(backend).get(id)?.owner === signedIn(call).id;
  const group = isOwn ? groupTripOf(backend, id) : null;
  if (!group) throw notFound('Trip');
  const reviewed = reviewsOf(backend).isReviewed(id);
  return { ...group, reviewed, eligible: !reviewed && group.endDate < todayOf(call) };
}

agencyRoutes.get('/api/mobile/agency_reviews/eligibility', (call) => {
  const id = wholeNumber(call.req.query('user_trip_preference_id'));
  const { eligible, reviewed, agencyId, departureName } = reviewedTrip(call, id);
  return call.json({
    eligible,
    reviewed,
    departure_name: departureName,
    agency_name: agencyWith('id', agencyId)!.name,
  } satisfies ReviewEligibility);
});

agencyRoutes.post('/api/mobile/agency_reviews', once, async (call) => {
  const body = await jsonBody(call);
  const id = wholeNumber(String(body.user_trip_preference_id));
  const { eligible, agencyId, departureName } = reviewedTrip(call, id);
  const rating = wholeNumber(String(body.rating));
  const text = textField(body, 'body').trim();
  if (!eligible || rating < 1 || rating > 5 || text.length > LONGEST_REVIEW)
    throw new Refusal(422, 'This trip can’t be reviewed so');
  reviewsOf(call.get('backend')).add(id, agencyId, {
    name: signedIn(call).user.full_name ?? null,
    rating,
    departure_name: departureName,
    body: text,
  });
  return call.json({ success: true }, 201);
});
