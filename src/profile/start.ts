import { session } from '@/core/session/session';

import { startLeaving } from './signOut/leaveOnceSent';

/** Before the session is restored. `home` is where a sign-out leads. */
export function startProfile(home: string): void {
  session.onNotice(async ({ kind }) => {
    if (kind === 'deletionPending') (await import('./deletion/keepAccount')).offerToKeepAccount();
  });
  startLeaving(home);
}
