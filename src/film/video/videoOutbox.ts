import { ApiError } from '@/core/client/apiError';
import { newWaiting } from '@/core/outbox/newWaiting';
import { outbox } from '@/core/outbox/outbox';
import { presentUser } from '@/core/outbox/presentUser';
import { createSender } from '@/core/outbox/sender';
import { isRefusal } from '@/core/outbox/sendingRules';
import { series } from '@/core/tools/series';
import { storedTexts } from '@/core/tools/stored';
import { files } from '@/platform/files/files';

import { prepareVideo } from './prepareVideo';
import { pictureFile, storedVideos, type VideoEntry, videoFile, videosFolder } from './videoEntry';
import { asReady, tellVideo, videoNews } from './videoNews';
import {
  askForPicture,
  completeVideo,
  type FinishedVideo,
  type VideoSession,
  videoSessions,
} from './videoSessions';

/** Of the store, whose addresses are good for a while only, and not of the backend. */
class StoreError extends Error {}

/** Each time the whole film goes up again, and the traveller may pay for that. */
const MOST_UNSTORED = 5;

async function put(from: string, url: string, type: string, onProgress?: (part: number) => void) {
  const status = await files.upload({ from, url, type, onProgress });
  if (status < 200 || status > 299) throw new StoreError(`The store answers ${status}`);
}

async function uploadPicture(key: string, session: VideoSession): Promise<string | undefined> {
  try {
    if (!(await files.info(pictureFile(key))).exists) return undefined;
    const { upload_url, s3_key } = await askForPicture(session);
    await put(pictureFile(key), upload_url, 'image/jpeg');
    return s3_key;
  } catch (error) {
    // A film without a picture is better than none; without a network there is neither.
    if (isRefusal(error) || error instanceof StoreError) return undefined;
    throw error;
  }
}

/** Goes on where it was broken off. What is done is noted at once: the app may be killed at any moment. */
async function handOver(entry: VideoEntry): Promise<FinishedVideo> {
  const { client_key: key, tripId, seconds, userId } = entry;
  const note = (done: Partial<VideoEntry>) => videoOutbox.edit(key, (now) => ({ ...now, ...done }));
  let { thumbnailKey } = entry;
  if (!entry.isPrepared) {
    await prepareVideo(entry, (part) => tellVideo(tripId, { kind: 'preparing', part }));
    await note({ isPrepared: true });
  }
  const session = await videoSessions.of(key, tripId);
  if (!entry.isUploaded) {
    if (!(await files.info(videoFile(key))).exists) throw new ApiError('The film is gone', 410);
    const tell = (part: number) => tellVideo(tripId, { kind: 'uploading', part });
    tell(0);
    await put(videoFile(key), session.upload_url, 'video/mp4', tell);
    await note({ isUploaded: true });
  }
  if (!thumbnailKey) {
    thumbnailKey = await uploadPicture(key, session);
    if (thumbnailKey) await note({ thumbnailKey });
  }
  // An upload outlives the session of its traveller, in whose name alone it is completed.
  if (presentUser() !== userId) throw new Error('Somebody else uses the phone now');
  return completeVideo(session, seconds, thumbnailKey);
}

const videoOutbox = outbox<VideoEntry, FinishedVideo>({
  name: 'TripVideos',
  stored: storedVideos,
  lane: ({ client_key }) => client_key,
  async send(entry) {
    try {
      return await handOver(entry);
    } catch (error) {
      if (error instanceof StoreError) await videoSessions.forget(entry.client_key);
      if (!isRefusal(error) || entry.isSecondTry) throw error;
      // The session may have ended. With a new one it starts again.
      await videoSessions.forget(entry.client_key);
      await videoOutbox.edit(entry.client_key, (now) => ({
        ...now,
        isUploaded: false,
        thumbnailKey: undefined,
        isSecondTry: true,
      }));
      throw new Error('The film is handed over anew', { cause: error });
    }
  },
  sent: async ({ tripId }, answer) => tellVideo(tripId, asReady(answer)),
  refused: async ({ tripId }) => tellVideo(tripId, { kind: 'refused' }),
  retried: ({ unstored = 0 }, error) =>
    error instanceof StoreError ? { unstored: unstored + 1 } : {},
  isRefusal: (error, { unstored = 0 }) =>
    error instanceof StoreError ? unstored + 1 >= MOST_UNSTORED : isRefusal(error),
});

const inTurn = series();

/** Files and sessions go when nothing waits for them, also those that a killed app has left. */
const tidyUp = () =>
  inTurn(async () => {
    const entries = await videoOutbox.read();
    // A list that can't be read says nothing of what is still wanted.
    const [list] = await storedTexts.get(['trip_videos_waiting']);
    if (list !== null && !entries.length) return;
    const keys = entries.map(({ client_key }) => client_key);
    await videoSessions.keepOnly(keys);
    if (!(await files.info(videosFolder())).exists) return;
    for (const name of await files.list(videosFolder()))
      if (!keys.some((key) => name.startsWith(key)))
        await files.remove(`${videosFolder()}/${name}`);
  });

/** What a run has left behind is not on its way any more. */
async function afterRun(): Promise<void> {
  for (const { tripId } of await videoOutbox.read())
    if (['preparing', 'uploading'].includes(videoNews.state[tripId]?.kind ?? ''))
      tellVideo(tripId, { kind: 'waiting' });
  await tidyUp().catch((error) => console.warn('[TripVideos] Old files are left:', error));
}

export const videoSender = createSender([videoOutbox], afterRun);

/** Takes a recorded film over from the recorder and sends it as soon as that is possible. */
export async function keepVideo(
  recorded: string,
  { key, ...film }: Pick<VideoEntry, 'tripId' | 'userId' | 'seconds'> & { key: string },
): Promise<void> {
  await inTurn(async () => {
    await files.makeDirectory(videosFolder());
    await files.move(recorded, videoFile(key));
    await videoOutbox.put({ ...newWaiting(key), ...film });
  });
  tellVideo(film.tripId, { kind: 'preparing', part: 0 });
  void videoSender
    .flush({ force: true })
    .catch((error) => console.warn('[TripVideos] Sending failed:', error));
}
