/*
 * Takes in the film and picture of a trip, hands them out again and serves the page around them.
 * Uploading and watching go by different keys, the upload key and the link, so knowing the link
 * doesn't let anyone replace a file. The page builds the addresses of both files from its own,
 * which is why their routes lie below it.
 */
import { Hono } from 'hono';
import type { Call, ServerEnv } from '../core/backend';
import { fileAnswer } from '../core/fileAnswer';
import { notFound } from '../core/refusal';
import { tripWords } from '../planner/words/tripWords';
import { nameFor } from '../trips/nameFor';
import { sharingOf } from '../trips/sharing';
import { tripsOf } from '../trips/trips';
import { videoPage } from './videoPage';
import { type VideoPart, videosOf } from './videos';

/** Stands in for the store of large files, and for the page that friends see. */
export const videoFileRoutes = new Hono<ServerEnv>();

videoFileRoutes.put('/videos/upload/:upload/:part{video|thumbnail}', async (call) => {
  const videos = videosOf(call.get('backend'));
  const video = videos.byUpload(call.req.param('upload'));
  if (!video) throw notFound('Video');
  const data = Buffer.from(await call.req.arrayBuffer());
  // What is being watched no longer changes.
  if (!video.completed_at) videos.keep(video, call.req.param('part') as VideoPart, data);
  // Also reached for a completed film: the data is dropped, and the sender still gets 200.
  return call.body(null, 200);
});

/**
 * Either returns a video or ends the call as not found, so its callers need no check of their own.
 */
function watched(call: Call) {
  const video = videosOf(call.get('backend')).byLink(call.req.param('link') ?? '');
  if (!video) throw notFound('Video');
  return video;
}

const TYPES = { mp4: 'video/mp4', jpg: 'image/jpeg' };

videoFileRoutes.get('/videos/:link/:file{film\\.(?:mp4|jpg)}', (call) => {
  // The route lets only film.mp4 and film.jpg through, so the last three letters are a key of
  // TYPES.
  const ending = call.req.param('file').slice(-3) as keyof typeof TYPES;
  const part = ending === 'mp4' ? 'video' : 'thumbnail';
  const data = videosOf(call.get('backend')).file(watched(call), part);
  // The video can be known while this part of it was never uploaded.
  if (!data) throw notFound('Video');
  return fileAnswer(call, data, TYPES[ending]);
});

videoFileRoutes.get('/videos/:link', (call) => {
  const video = watched(call);
  const trip = tripsOf(call.get('backend')).get(video.trip_id);
  // A deleted trip and a video that isn't public get the same answer as an unknown link.
  if (!trip || !videosOf(call.get('backend')).isPublic(video)) throw notFound('Video');
  const { is_public, shareable_url } = sharingOf(trip);
  // A locale in the address wins over the browser's languages; English is the last resort.
  const words = tripWords(call.req.query('locale') ?? call.req.header('Accept-Language') ?? 'en');
  // The address is put together without the query, because the page appends the file names to it.
  return call.html(
    videoPage({
      name: nameFor(trip, words) ?? '',
      address: new URL(call.req.url).origin + call.req.path,
      tripLink: is_public ? (shareable_url ?? null) : null,
      words,
    }),
  );
});
