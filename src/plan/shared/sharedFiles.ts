import { IMPORTED_TYPES } from '../import/files/checkFile';

const IMAGES = IMPORTED_TYPES.filter((type) => type.startsWith('image/'));
const DOCUMENTS = ['application/pdf', 'text/plain'];
const ENDINGS: Record<string, string> = {
  jpg: 'image/jpeg',
  jpeg: 'image/jpeg',
  png: 'image/png',
  webp: 'image/webp',
  heic: 'image/heic',
  heif: 'image/heif',
  gif: 'image/gif',
  pdf: 'application/pdf',
  txt: 'text/plain',
};
const LONGEST_NAME = 255;

export const isImageMimeType = (type: string): boolean => IMAGES.includes(type.toLowerCase());
export const isValidMimeType = (type: string): boolean =>
  isImageMimeType(type) || DOCUMENTS.includes(type.toLowerCase());

export const getMimeTypeFromPath = (path: string): string | null =>
  ENDINGS[/\.([a-z0-9]+)$/i.exec(path)?.[1].toLowerCase() ?? ''] ?? null;

/** A name that is no path, and that every phone can keep. */
export function sanitizeFileName(name: string | null | undefined): string {
  const plain = (name ?? '')
    .replace(/[/\\]/g, '_')
    .replace(/\0/g, '')
    .replace(/\.\./g, '_')
    .replace(/[\0-\x1f\x7f]/g, '');
  const ending = /\.[^.]+$/.exec(plain)?.[0] ?? '';
  const cut =
    plain.length > LONGEST_NAME
      ? plain.slice(0, Math.max(0, LONGEST_NAME - ending.length)) + ending
      : plain;
  return cut.slice(0, LONGEST_NAME) || 'unnamed_file';
}
