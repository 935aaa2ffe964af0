import { apiFetchJSON } from '@/core/client/apiFetch';
import { failureOf } from '@/core/client/failure';
import { fileAsked, onePress } from '@/core/client/onePress';
import { repeatable } from '@/core/client/repeatable';
import { tripApi } from '@/core/client/tripApi';
import type { ImportAnswer } from '@/core/client/tripApiService';
import { isRefusal } from '@/core/outbox/sendingRules';
import { files } from '@/platform/files/files';
import { appendFileToFormData } from '@/platform/files/formFile';

import { checkFile, type ImportFile, MOST_PHOTOS } from './files/checkFile';
import { ImportProblem } from './files/importProblem';
import { shrinkToSend } from './files/shrinkPhotos';
import type { PageText } from './pages/pageText';

const UPLOAD_TIMEOUT_MS = 120_000;

/** Says of a refusal without words at least what was refused. Too many requests are no fault of it. */
const wordless = (text: ImportProblem['text']) => (error: unknown) => {
  const { code, message } = failureOf(error);
  throw isRefusal(error) && !code && !message ? new ImportProblem(text) : error;
};
const aboutFile = wordless('trip.import_error');

async function importFile(file: ImportFile, client_key: string): Promise<ImportAnswer> {
  await checkFile(file);
  const { uri, name, type } = file;
  const sent = {
    file_name: name || undefined,
    file_type: type ?? 'application/octet-stream',
    file_data: await files.readBase64(uri),
    client_key,
  };
  return tripApi.importTrip(sent).catch(aboutFile);
}

/** One trip of a file, or of several photos. */
export async function importFiles(chosen: readonly ImportFile[]): Promise<ImportAnswer> {
  const content = await Promise.all(chosen.map(({ uri }) => fileAsked(uri)));
  return onePress('/trips/import', content, (clientKey) =>
    chosen.length === 1 ? importFile(chosen[0], clientKey) : importPhotos(chosen, clientKey),
  );
}

async function importPhotos(
  chosen: readonly ImportFile[],
  clientKey: string,
): Promise<ImportAnswer> {
  if (chosen.length > MOST_PHOTOS)
    throw new ImportProblem('trip.import_max_photos_reached', { max: MOST_PHOTOS });
  await Promise.all(chosen.map(checkFile));
  const form = new FormData();
  const made: string[] = [];
  try {
    // One at a time: a phone holds each of them in memory whole.
    for (const [i, { uri, name }] of chosen.entries()) {
      const small = await shrinkToSend(uri);
      if (small !== uri) made.push(small);
      const called = name?.replace(/\.\w+$/, '') || `image_${i}`;
      const file = { uri: small, type: 'image/jpeg', name: `${called}.jpg` };
      await appendFileToFormData(form, 'images[]', file);
    }
    form.append('source', 'share_intent');
    form.append('client_key', clientKey);
    const request = { ...repeatable('POST', form), timeoutMs: UPLOAD_TIMEOUT_MS };
    return await apiFetchJSON<ImportAnswer>(tripApi.withLocale('/trips/import'), request);
  } catch (error) {
    return aboutFile(error);
  } finally {
    for (const uri of made) void files.remove(uri).catch(() => undefined);
  }
}

/** `page`: what the phone has read there itself. */
export const importLink = (link: string, page?: PageText | null): Promise<ImportAnswer> =>
  tripApi.importTripFromUrl(link, page ?? {}).catch(wordless('trip.import_url_fetch_error'));

export const importText = (text: string): Promise<ImportAnswer> => tripApi.importTripFromText(text);
