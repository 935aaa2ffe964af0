import { files } from '@/platform/files/files';
import type { PickedFile } from '@/platform/files/filePicker.types';

import { ImportProblem } from './importProblem';

export type ImportFile = PickedFile;

/** In one trip. */
export const MOST_PHOTOS = 10;
const MIB = 2 ** 20;
const LARGEST_PHOTO = 20 * MIB;
const LARGEST_FILE = 50 * MIB;

/** How files of a type begin. Null where that says nothing. */
const BEGINNINGS: Record<string, readonly string[] | null> = {
  'application/pdf': ['%PDF'],
  'text/plain': null,
  'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet': null,
  'application/vnd.ms-excel': null,
  'image/jpeg': ['\xff\xd8\xff'],
  'image/jpg': null,
  'image/png': ['\x89PNG\r\n\x1a\n'],
  'image/webp': ['RIFF'],
  'image/heic': null,
  'image/heif': null,
  'image/gif': ['GIF87a', 'GIF89a'],
};
export const IMPORTED_TYPES = Object.keys(BEGINNINGS);

const typeOf = ({ type }: ImportFile) => type?.toLowerCase() ?? '';
export const isPhoto = (file: ImportFile): boolean => typeOf(file).startsWith('image/');

/** Empty when the file can't be looked at. */
async function beginningOf(uri: string): Promise<string> {
  try {
    for await (const piece of files.chunks(uri, 16))
      return String.fromCharCode(...piece.subarray(0, 16));
  } catch (error) {
    console.warn('[Import] Could not look into a file:', error);
  }
  return '';
}

/** Fails with an `ImportProblem` for what the backend could only refuse, before it's sent. */
export async function checkFile(file: ImportFile): Promise<void> {
  const type = typeOf(file);
  if (type && !IMPORTED_TYPES.includes(type)) throw new ImportProblem('trip.import_invalid_format');
  // Other apps may say less than there is.
  const size = Math.max(file.size ?? 0, (await files.info(file.uri)).size);
  if (isPhoto(file) && size > LARGEST_PHOTO) throw new ImportProblem('trip.import_image_too_large');
  if (size > LARGEST_FILE) throw new ImportProblem('trip.import_file_too_large');
  const beginnings = BEGINNINGS[type];
  if (!beginnings) return;
  const found = await beginningOf(file.uri);
  if (found && !beginnings.some((beginning) => found.startsWith(beginning)))
    throw new ImportProblem('trip.import_not_what_it_says', { name: file.name ?? '' });
}
