import { session } from '@/core/session/session';
import { folder } from '@/core/tools/folder';
import { files } from '@/platform/files/files';
import type { PickedFile } from '@/platform/files/filePicker.types';
import { randomUUID } from '@/platform/storage/uuid';

import type { AcceptedFile } from './processShareIntent';

const laid = new Set<string>();
const remove = (uris: Iterable<string>) =>
  Promise.allSettled([...uris].map((uri) => files.remove(uri)));

// Whoever has to sign in again goes on with the file.
session.onEnding({ clear: ({ reason }) => (reason === 'expired' ? undefined : remove(laid)) });

async function copy({ path, fileName, mimeType }: AcceptedFile): Promise<PickedFile> {
  const uri = `${folder('cache')}/shared-${randomUUID()}`;
  laid.add(uri);
  await files.copy(path, uri);
  const { size } = await files.info(uri);
  return { uri, name: fileName, type: mimeType, size };
}

export const discardCopies = async (copies: readonly PickedFile[]): Promise<void> =>
  void (await remove(copies.map(({ uri }) => uri)));

/** The other app lends its files for a moment only: a sign-in may take longer. */
export async function copySharedFiles(shared: readonly AcceptedFile[]): Promise<PickedFile[]> {
  await files.makeDirectory(folder('cache'));
  const results = await Promise.allSettled(shared.map(copy));
  const copies = results.flatMap((one) => (one.status === 'fulfilled' ? [one.value] : []));
  const failed = results.find((one) => one.status === 'rejected');
  if (!failed) return copies;
  await discardCopies(copies);
  throw failed.reason;
}
