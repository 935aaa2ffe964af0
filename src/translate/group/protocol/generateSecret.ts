import { randomBytes } from '@/platform/random/randomBytes';

import { SECRET_LENGTH } from './limits';

/** 32 letters and digits that nobody takes for another. */
const ALPHABET = 'ABCDEFGHJKLMNPQRSTUVWXYZ23456789';

/** A group's code. Fails on a phone that has no secure random bytes. */
export const generateSecret = (length = SECRET_LENGTH): string =>
  Array.from(randomBytes(length), (byte) => ALPHABET[byte % ALPHABET.length]).join('');
