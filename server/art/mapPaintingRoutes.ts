import { Hono } from 'hono';
import type { AspectRatio, StyledMapsAnswer } from '../../src/records/styledMap';
import { MAP_STYLE_ORDER } from '../../src/records/artStyles';
import type { Call, ServerEnv } from '../core/backend';
import { jsonBody, signedIn } from '../core/caller';
import { Refusal } from '../core/refusal';
import { say } from '../planner/words/said';
import { ownDay } from '../trips/stops/stopRoutes';
import { ownTrip } from '../trips/tripAccess';
import { tripsOf } from '../trips/trips';
import { dayScope, journeyOfScope, tripScope, type Scope } from './journeys';
import { mapPaintingsOf, RATIOS, styledMaps, subjectOf } from './mapPaintings';
import { allowedStyle, order, quotaOf } from './orders';

/** Maps of trips and days, painted in a style. */
export const mapPaintingRoutes = new Hono<ServerEnv>();

const TRIP = '/users/:userId/user_trip_preferences/:preferenceId{\\d+}';
const DAY = '/user_day_itineraries/:dayId{\\d+}';

const list = (scopeOf: (call: Call) => Scope) => (call: Call) => {
  const scope = scopeOf(call);
  const account = signedIn(call);
  return call.json({
    styled_maps: styledMaps(call.get('backend'), scope, account.id),
    quota_info: quotaOf(call, account),
  } satisfies StyledMapsAnswer);
};

const paint = (scopeOf: (call: Call) => Scope) => async (call: Call) => {
  const { style: wanted, aspect_ratio: ratio } = await jsonBody(call);
  const backend = call.get('backend');
  const account = signedIn(call);
  const scope = scopeOf(call);
  const style = allowedStyle(account, wanted, 'map');
  if (ratio && !RATIOS.includes(ratio as AspectRatio)) throw new Refusal(422, 'No such ratio');
  const journey = journeyOfScope(backend, scope);
  if (!journey.stops.length) throw new Refusal(422, say('nothing_to_paint'));
  const ratios = ratio ? [ratio as AspectRatio] : RATIOS;
  const orders = ratios.map((one) => ({
    owner: account.id,
    tripId: scope.tripId,
    subject: subjectOf(scope),
    style,
    content: { ratio: one, journey },
  }));
  const replaced = mapPaintingsOf(backend, scope, account.id).filter(
    (painting) => painting.style === style && ratios.includes(painting.content.ratio),
  );
  order(call, account, orders, replaced);
  return call.json({ success: true }, 202);
};

for (const path of [`/api/mobile${TRIP}/styled_maps`, `${TRIP}/styled_maps`])
  mapPaintingRoutes.get(path, list(tripScope));
mapPaintingRoutes.get(`${DAY}/styled_maps`, list(dayScope));
mapPaintingRoutes.post(`/api/mobile${TRIP}/styled_maps`, paint(tripScope));
mapPaintingRoutes.post(`${DAY}/generate_styled_map`, paint(dayScope));

/** The style that the traveller has chosen; none is the plain map. */
function chosenStyle(value: unknown): string | null {
  if (value === null || MAP_STYLE_ORDER.some((style) => style === value)) return value as string;
  throw new Refusal(422, 'No such style');
}

mapPaintingRoutes.patch(`/api/mobile${TRIP}`, async (call) => {
  const wish = ((await jsonBody(call)).user_trip_preference ?? {}) as Record<string, unknown>;
  // Read last: while the body arrives, another change may reach the trip.
  const trip = ownTrip(call);
  const record = { ...trip.record };
  if (wish.map_style !== undefined) record.map_style = chosenStyle(wish.map_style);
  if (wish.styled_avatar_url !== undefined) {
    const { styled_avatar_url: url } = wish;
    // Others see it with the trip, so it can only be one of this server's own pictures.
    const path = typeof url === 'string' ? /\/pictures\/\w+\/[\w-]+\.(jpg|png)$/.exec(url) : null;
    if (url !== null && !path) throw new Refusal(422, 'This is no picture of yours');
    record.styled_avatar_url = path?.[0] ?? null;
  }
  tripsOf(call.get('backend')).put({ ...trip, record });
  return call.json({ success: true });
});

mapPaintingRoutes.patch(DAY, async (call, next) => {
  const wish = ((await jsonBody(call)).user_day_itinerary ?? {}) as Record<string, unknown>;
  if (wish.map_style === undefined) return next();
  const day = ownDay(call);
  const trips = tripsOf(call.get('backend'));
  call.get('backend').database.together(() => {
    trips.putDay({ ...day, record: { ...day.record, map_style: chosenStyle(wish.map_style) } });
    trips.put(trips.get(day.tripId)!);
  });
  return call.json({ success: true });
});
