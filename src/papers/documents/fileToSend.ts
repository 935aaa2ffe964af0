import { Told } from '@/core/client/failure';
import { clock } from '@/platform/clock/clock';
import { filePicker } from '@/platform/files/filePicker';
import { files } from '@/platform/files/files';
import type { FormFile } from '@/platform/files/formFile.types';
import { ACCEPTED_FILE_TYPES, MAX_FILE_SIZE } from '@/records/tripDocument';

/**
 * Lets the traveller choose a paper. Null when they change their mind; fails with "file_too_large".
 * The file is a copy: who has sent it removes it, since nobody else does with a private paper.
 */
export async function chooseFileToSend(
  from: 'file' | 'photo',
  nameless: string,
): Promise<FormFile | null> {
  const isPhoto = from === 'photo';
  const picked = await (isPhoto
    ? filePicker.choosePhoto()
    : filePicker.chooseFile(ACCEPTED_FILE_TYPES));
  if (!picked) return null;
  const { uri, name, type, size } = picked;
  if ((size ?? 0) > MAX_FILE_SIZE) {
    await files.remove(uri).catch(() => undefined);
    throw new Told('file_too_large');
  }
  return {
    uri,
    name: name ?? (isPhoto ? `photo-${clock.now()}.jpg` : nameless),
    type: type ?? (isPhoto ? 'image/jpeg' : 'application/octet-stream'),
  };
}
