import { Hono } from 'hono';
import type { Trip } from '../../src/records/trip';
import { adding } from '../core/adding';
import type { Backend, Call, ServerEnv } from '../core/backend';
import { idParam, jsonBody, textField, wholeNumber } from '../core/caller';
import { notFound, Refusal } from '../core/refusal';
import { setPublic, sharingOf } from '../trips/sharing';
import { dayLink, ownTripOf } from '../trips/tripAccess';
import { tripsOf } from '../trips/trips';
import { type TripVideo, videosOf } from './videos';

/** A film fits into it, however long a trip is. */
const LONGEST_SECONDS = 300;

const addresses = (backend: Backend, video: TripVideo) => ({
  video_url: `/videos/${video.link}/film.mp4`,
  thumbnail_url: videosOf(backend).has(video, 'thumbnail')
    ? `/videos/${video.link}/film.jpg`
    : null,
  social_share_url: videosOf(backend).isPublic(video) ? `/videos/${video.link}` : null,
});

/** Where the film of a trip is, as its owner's phone reads it. */
function filmOf(backend: Backend, tripId: number): Partial<Trip> {
  const video = videosOf(backend).ofTrip(tripId);
  if (!video) return {};
  const { video_url, thumbnail_url, social_share_url } = addresses(backend, video);
  return {
    animation_video_url: video_url,
    animation_thumbnail_url: thumbnail_url,
    social_share_url,
  };
}

/** What a finished video adds to its owner's trip. Stands before the trips' routes. */
export const videoAdding = new Hono<ServerEnv>();

const TRIP = '/users/:userId/user_trip_preferences/:preferenceId{\\d+}';

videoAdding.use(
  TRIP,
  adding<Trip>((call, trip) => ({ ...trip, ...(trip.id && filmOf(call.get('backend'), trip.id)) })),
);

/** A film shows what its trip holds, so its links end where the trip is closed to others. */
videoAdding.patch(`${TRIP}/:change{make_public|make_private}`, async (call, next) => {
  const backend = call.get('backend');
  const tripId = idParam(call, 'preferenceId');
  const isClosed = call.req.param('change') === 'make_private';
  await next();
  if (!call.res.ok) return;
  if (isClosed) videosOf(backend).closeLinks(tripId);
  const answer = (await call.res.json()) as Trip;
  call.res = new Response(JSON.stringify({ ...answer, ...filmOf(backend, tripId) }), call.res);
});

export const videoRoutes = new Hono<ServerEnv>();

/** The session of an address, for the traveller who has opened it and who knows its token. */
async function session(call: Call) {
  const video = videosOf(call.get('backend')).get(idParam(call, 'sessionId'));
  const body = await jsonBody(call);
  if (!video || textField(body, 'session_token') !== video.token) throw notFound('Video');
  ownTripOf(call, video.trip_id);
  return { video, body };
}

const keyOf = ({ id }: TripVideo, ending: string) => `trip_videos/${id}.${ending}`;

videoRoutes.post('/trip_videos/start_session', async (call) => {
  const body = await jsonBody(call);
  const trip = ownTripOf(call, wholeNumber(String(body.user_trip_preference_id)));
  const video = videosOf(call.get('backend')).open(trip.id, textField(body, 'client_key'));
  return call.json({
    session_id: video.id,
    session_token: video.token,
    upload_url: `/videos/upload/${video.upload}/video`,
    s3_key: keyOf(video, 'mp4'),
    max_duration: LONGEST_SECONDS,
  });
});

videoRoutes.post('/trip_videos/:sessionId{\\d+}/thumbnail_upload_url', async (call) => {
  const { video } = await session(call);
  return call.json({
    upload_url: `/videos/upload/${video.upload}/thumbnail`,
    s3_key: keyOf(video, 'jpg'),
  });
});

videoRoutes.patch('/trip_videos/:sessionId{\\d+}/complete', async (call) => {
  const backend = call.get('backend');
  const { video, body } = await session(call);
  if (textField(body, 's3_key') !== keyOf(video, 'mp4') || !videosOf(backend).has(video, 'video'))
    throw new Refusal(422, 'The video has not been uploaded');
  videosOf(backend).complete(video, wholeNumber(String(body.duration_seconds)));
  return call.json({ success: true, ...addresses(backend, video) });
});

/** The page of the trip's video; a trip without one opens to those who get its link. */
function shareLink(call: Call, tripId: number) {
  const backend = call.get('backend');
  const trip = ownTripOf(call, tripId);
  const video = videosOf(backend).ofTrip(trip.id);
  if (video) {
    const { social_share_url } = addresses(backend, videosOf(backend).share(video));
    return call.json({ success: true, social_share_url });
  }
  const { social_share_url, short_token, share_token } = sharingOf(setPublic(backend, trip, true));
  return call.json({ success: true, social_share_url, short_token, share_token });
}

videoRoutes.post('/user_trip_preferences/:id{\\d+}/enable_social_share', (call) =>
  shareLink(call, idParam(call, 'id')),
);
/** The film of one day, by a link of its own. */
videoRoutes.post('/user_day_itineraries/:id{\\d+}/enable_social_share', (call) => {
  const backend = call.get('backend');
  const dayId = idParam(call, 'id');
  const trip = ownTripOf(call, tripsOf(backend).day(dayId)?.tripId ?? 0);
  const { social_share_url, share_token } = sharingOf(setPublic(backend, trip, true));
  return call.json({
    success: true,
    social_share_url: dayLink(social_share_url!, share_token!, dayId),
    share_token: dayLink(share_token!, share_token!, dayId),
  });
});
