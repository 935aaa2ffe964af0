import type { Photo } from '@/records/trip';

const GAODE = 'gaode';
/** Google asks for its mark on the photos that it gives away. These come from others. */
const NOT_GOOGLE: (string | undefined)[] = [GAODE, 'velmora'];

export const isFromGoogle = ({ provider }: Photo): boolean => !NOT_GOOGLE.includes(provider);

/** The page of whoever took the photo. Those of Gaode lead nowhere. */
export const authorPage = ({ provider, author_url }: Photo): string | null =>
  provider === GAODE ? null : author_url || null;
