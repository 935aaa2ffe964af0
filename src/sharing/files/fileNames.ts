import { clock } from '@/platform/clock/clock';

/** A name that every file system takes: small Latin letters, digits and "_". Empty when none are left. */
export const plainName = (text: string): string =>
  text
    .trim()
    .normalize('NFD')
    .toLowerCase()
    .replace(/[^a-z0-9_\s-]/g, '')
    .replace(/[\s_-]+/g, '_')
    .replace(/^_|_$/g, '');

const ENDINGS = ['png', 'jpg', 'jpeg', 'webp', 'gif', 'bmp', 'heic', 'heif', 'svg'];

/** The ending of a picture's file, from its address or, where that has none, from what it asks for. */
export function pictureEnding(address: string): string {
  const inData = /^data:image\/([a-z]+);/i.exec(address)?.[1];
  if (inData) return inData.toLowerCase();
  const inPath = /\.([a-z0-9]+)$/i.exec(address.replace(/[?#].*$/s, ''))?.[1]?.toLowerCase();
  if (inPath && ENDINGS.includes(inPath)) return inPath;
  const asked = /[?&](?:format|type|ext)=([a-z0-9]+)/i.exec(address)?.[1]?.toLowerCase();
  return asked && asked !== 'svg' && ENDINGS.includes(asked) ? asked : 'png';
}

const TYPES: Record<string, string> = {
  jpg: 'jpeg',
  jpeg: 'jpeg',
  webp: 'webp',
  gif: 'gif',
  heic: 'heic',
};

export interface NamedFile {
  filename: string;
  type: string;
}

/** What a picture or a video of this name is called among the traveller's own files. */
export function namedFile(kind: 'image' | 'video', name: string, address: string): NamedFile {
  const stem = plainName(name) || `trip_${kind}_${clock.now()}`;
  if (kind === 'video') return { filename: `${stem}.mp4`, type: 'video/mp4' };
  const ending = pictureEnding(address);
  return { filename: `${stem}.${ending}`, type: `image/${TYPES[ending] ?? 'png'}` };
}
