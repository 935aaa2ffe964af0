import { utf8ToBytes } from '@noble/hashes/utils.js';

export const bytesToBase64 = (bytes: Uint8Array): string =>
  btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(''));

/** Null unless this is standard Base64 with its padding. */
export function base64ToBytes(text: string): Uint8Array | null {
  if (text.length % 4 || !/^[A-Za-z\d+/]+={0,2}$/.test(text)) return null;
  return Uint8Array.from(atob(text), (letter) => letter.charCodeAt(0));
}

/** Null for bytes that are no text. */
export function bytesToText(bytes: Uint8Array): string | null {
  try {
    return new TextDecoder('utf-8', { fatal: true, ignoreBOM: true }).decode(bytes);
  } catch {
    return null;
  }
}

/** For addresses: their own alphabet, and no padding. */
export const base64UrlEncode = (text: string): string =>
  bytesToBase64(utf8ToBytes(text)).replace(/\+/g, '-').replace(/\//g, '_').replace(/=/g, '');

export function base64UrlDecode(text: string): string | null {
  if (!/^[\w-]+$/.test(text)) return null;
  const standard = text.replace(/-/g, '+').replace(/_/g, '/');
  const bytes = base64ToBytes(standard.padEnd(Math.ceil(text.length / 4) * 4, '='));
  return bytes && bytesToText(bytes);
}
