import { session } from '@/core/session/session';

import { onceSent } from './signOut/onceSent';

/** Before the session is restored. `home` is where a sign-out leads. */
export function startProfile(home: string): void {
  session.onNotice(async ({ kind }) => {
    if (kind === 'deletionPending') (await import('./deletion/keepAccount')).offerToKeepAccount();
  });
  session.onUserChanged(async (user) => {
    if (user && (await onceSent.get()))
      await (await import('./signOut/leaveOnceSent')).leaveOnceSent(home);
  });
}
