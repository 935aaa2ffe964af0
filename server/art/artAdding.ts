import { Hono } from 'hono';
import type { CreatorAvatar, DayItinerary, Trip } from '../../src/records/trip';
import type { User } from '../../src/records/user';
import { accountsOf } from '../accounts/accounts';
import { adding } from '../core/adding';
import type { Call, ServerEnv } from '../core/backend';
import { sharedTrip } from '../trips/tripAccess';
import { tripsOf } from '../trips/trips';
import { styledAvatars } from './avatarPaintingRoutes';
import { styledMaps } from './mapPaintings';

/** What paintings add to the answers of other topics. Stands before their routes. */
export const artAdding = new Hono<ServerEnv>();

interface Painted extends Pick<Trip, 'map_style' | 'styled_map_url' | 'styled_map_variants'> {
  id?: number | null;
}

/** The finished maps in the style that the traveller has chosen. */
function withMaps<T extends Painted>(call: Call, answer: T, day = false): T {
  if (!answer.map_style || !answer.id) return answer;
  const trips = tripsOf(call.get('backend'));
  const stored = day ? trips.day(answer.id) : null;
  const trip = trips.get(stored?.tripId ?? answer.id);
  if (!trip?.owner) return answer;
  const scope = { tripId: trip.id, day: stored };
  const variants = styledMaps(call.get('backend'), scope, trip.owner).filter(
    ({ style, status }) => style === answer.map_style && status === 'completed',
  );
  if (!variants.length) return answer;
  return { ...answer, styled_map_url: variants[0].image_url, styled_map_variants: variants };
}

const withAllMaps = (call: Call, trip: Trip): Trip => ({
  ...withMaps(call, trip),
  day_itineraries: trip.day_itineraries?.map((day) => withMaps(call, day, true)),
});

/** Who rides through the film of a shared trip. */
function creatorAvatar(call: Call): CreatorAvatar | null {
  const { owner, record } = sharedTrip(call);
  const account = owner === null ? null : accountsOf(call.get('backend')).get(owner);
  const address = record.styled_avatar_url || account?.user.avatar_url;
  if (!account || !address) return null;
  const painting = styledAvatars(call, account).find(({ image_url }) => image_url === address);
  return { style: painting?.style ?? 'original', image_url: address };
}

artAdding.use(
  '/users/:userId/user_trip_preferences/:preferenceId{\\d+}',
  adding<Trip>(withAllMaps),
);
artAdding.use(
  '/public_trips/:shareToken',
  adding<{ trip: Trip }>((call, answer) => ({
    ...answer,
    trip: withAllMaps(call, answer.trip),
    creator_avatar: creatorAvatar(call),
  })),
);
artAdding.use(
  '/user_day_itineraries/:dayId{\\d+}',
  adding<DayItinerary>((call, day) => withMaps(call, day, true)),
);
artAdding.use(
  '/api/mobile/auth/me',
  adding<{ user?: User }>((call, answer) => {
    const account = call.get('account');
    if (!account || !answer.user) return answer;
    return { ...answer, user: { ...answer.user, styled_avatars: styledAvatars(call, account) } };
  }),
);
