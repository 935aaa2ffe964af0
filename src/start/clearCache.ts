import { folder } from '@/core/tools/folder';
import { files } from '@/platform/files/files';

const OWN =
  /^(turn.*\.(wav|m4a|caf)|qr_code_\d+\.png|([a-z]+[-_])?[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}.*)$/;
/** Android copies what other apps share under its own name, beside the fonts and pictures of the app. */
const SHARED = /^(?!ExponentAsset-).*\.(jpe?g|png|webp|hei[cf]|gif|pdf|txt)$/i;
/** The folders in which Android lays what a traveller chooses, photographs or says. */
const CHOSEN = /^(ImagePicker|DocumentPicker|ImageManipulator|VideoThumbnails|Audio)$/;

/**
 * What was recorded, chosen, shared or half loaded before this start is of no use any more, and may be
 * somebody's passport. Call it before anything else can lay a file there.
 */
export async function clearCache(): Promise<void> {
  const place = folder('cache');
  const names = await files.list(place).catch(() => []);
  const left = names.filter((name) => [OWN, SHARED, CHOSEN].some((form) => form.test(name)));
  await Promise.allSettled(left.map((name) => files.remove(`${place}/${name}`)));
}
