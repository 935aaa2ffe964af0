import type { SignInAnswer } from '../../src/records/user';
import type { Account } from '../core/backend';
import { stateOf } from '../core/stateOf';

type QrLogin =
  | { status: 'pending' | 'expired' }
  | { status: 'authenticated'; account: Account; answer?: SignInAnswer };

/** Sign-ins by QR code that are under way, by their session token. */
export const qrLoginsOf = stateOf(() => new Map<string, QrLogin>());
