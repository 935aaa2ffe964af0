import { xsalsa20poly1305 } from '@noble/ciphers/salsa.js';
import { sha256 } from '@noble/hashes/sha2.js';
import { concatBytes, utf8ToBytes } from '@noble/hashes/utils.js';

import { base64ToBytes, bytesToBase64, bytesToText } from '@/core/tools/base64';
import { randomBytes } from '@/platform/random/randomBytes';

/** Never to be changed: phones with another one can't read each other. */
const LABEL = 'velmora-group-translation-1:';
const NONCE = 24;
const AUTHENTICATOR = 16;

/** Who knows the group's code has its key, and nobody else. */
export const deriveGroupKey = (secret: string): Uint8Array =>
  sha256(utf8ToBytes(LABEL + secret.toUpperCase()));

export function encryptLine(text: string, key: Uint8Array): string {
  const nonce = randomBytes(NONCE);
  return bytesToBase64(concatBytes(nonce, xsalsa20poly1305(key, nonce).encrypt(utf8ToBytes(text))));
}

/** Null when this wasn't sealed with the key, or was changed on the way. */
export function decryptLine(line: string, key: Uint8Array): string | null {
  const bytes = base64ToBytes(line);
  if (!bytes || bytes.length < NONCE + AUTHENTICATOR) return null;
  try {
    const nonce = bytes.subarray(0, NONCE);
    return bytesToText(xsalsa20poly1305(key, nonce).decrypt(bytes.subarray(NONCE)));
  } catch {
    return null;
  }
}

/** The begin of what no two sealed lines share, and nobody can change without the key. */
export const sealOf = (line: string): string => line.slice(0, 16);
