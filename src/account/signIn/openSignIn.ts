import { session } from '@/core/session/session';
import { isForGuests, type SignInReason } from '@/core/session/signInReasons';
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
export function openSignIn(request: SignInRequest = {}): void {
  const { reason, allowGuest = isForGuests(reason), onSuccess } = request;
  const asked = session.store.getState().user;
  // Whoever is signed in is known a moment after the app has started.
  void session.restored().then(() => {
    const { user } = session.store.getState();
    if (!asked && user && (allowGuest || !user.anonymous)) onSuccess?.();
    else signInSheet.replaceState({ open: true, request });
  });
}
