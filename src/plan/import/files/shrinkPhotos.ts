import { shrinkPhoto } from '@/core/tools/shrinkPhoto';
import { files } from '@/platform/files/files';

/** In bytes. Words on a photo can still be read then. */
const SENT_PHOTO = 75 * 1024;

/** Each is tried when the one before has left the photo too large. */
const STEPS = [
  { longEdge: 1920, quality: 0.85 },
  { longEdge: 1920, quality: 0.7 },
  { longEdge: 1920, quality: 0.55 },
  { longEdge: 1920, quality: 0.4 },
  { longEdge: 1344, quality: 0.7 },
];
/** Quality alone saves no more than this. */
const MOST_SAVED_BY_QUALITY = 4;

const sizeOf = async (uri: string) => (await files.info(uri)).size;

/**
 * The photo as it can be sent among others: itself, if it's small, or a new file, which belongs to the
 * caller.
 */
export async function shrinkToSend(uri: string): Promise<string> {
  if ((await sizeOf(uri)) <= SENT_PHOTO) return uri;
  let known = {};
  for (let step = 0; ; step++) {
    const { uri: smaller, width, height } = await shrinkPhoto(uri, { ...STEPS[step], ...known });
    const size = await sizeOf(smaller);
    // Whatever had to be scaled was larger than that.
    known = { width: width + 1, height: height + 1 };
    if (size <= SENT_PHOTO || step === STEPS.length - 1) return smaller;
    await files.remove(smaller).catch(() => undefined);
    if (size > MOST_SAVED_BY_QUALITY * SENT_PHOTO) step = STEPS.length - 2;
  }
}
