import type { SignInReason } from '@/core/session/signInReasons';
import { createStateStore } from '@/core/tools/createStateStore';

import type { SignInPanelProps } from './SignInPanel';

export type SignInRequest = Pick<
  SignInPanelProps,
  'title' | 'subtitle' | 'allowGuest' | 'onSuccess'
> & {
  reason?: SignInReason;
};

/** What the sign-in sheet shows. Null: nobody has asked for it yet. */
export const signInSheet = createStateStore<{ open: boolean; request: SignInRequest } | null>(
  null,
  { name: 'signInSheet' },
);

/** Asks the traveller to sign in, over any screen. `onSuccess` goes on with what needed it. */
export const openSignIn = (request: SignInRequest = {}): void =>
  signInSheet.replaceState({ open: true, request });
