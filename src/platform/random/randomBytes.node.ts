import * as crypto from 'node:crypto';

export const randomBytes = (count: number): Uint8Array => new Uint8Array(crypto.randomBytes(count));
