import { session } from '@/core/session/session';
import type { Unsent } from '@/core/session/sessionSteps';
import { commonTexts } from '@/core/texts/commonTexts';
import { createStateStore } from '@/core/tools/createStateStore';
import { latest } from '@/core/tools/latest';
import { dialog } from '@/core/ui/dialog';
import { router } from '@/core/ui/router';
import { clock } from '@/platform/clock/clock';

import { onceSent } from './onceSent';
import { signOutTexts } from './signOutTexts';

const PACE_MS = 3000;

const looks = latest(() => [session.store.getState().user?.id]);

/** What is still to be sent before the traveller is signed out. */
export const awaited = createStateStore<readonly Unsent[]>([], { name: 'sign-out' });
session.onUserChanged(() => awaited.replaceState([]));

/** Signs out when everything is sent, wherever the traveller is by then, also after a restart. */
export async function leaveOnceSent(home: string, unsent: readonly Unsent[] = []): Promise<void> {
  const isWanted = looks.begin();
  awaited.replaceState(unsent);
  await onceSent.set(true);
  for (;;) {
    const left = await session.unsent();
    if (!isWanted()) return;
    if (!left.length) break;
    awaited.replaceState(left);
    await clock.wait(PACE_MS);
    if (!isWanted()) return;
  }
  await stay();
  if (await signOut(home)) dialog.notice(signOutTexts.t('profile.signed_out_once_sent'));
}

export async function stay(): Promise<void> {
  looks.cancel();
  awaited.replaceState([]);
  await onceSent.remove();
}

/** Answers whether it went well. */
export async function signOut(home: string): Promise<boolean> {
  try {
    await session.signOut();
    router.replace(home);
    return true;
  } catch (error) {
    console.warn('[profile] sign-out failed:', error);
    dialog.notice(commonTexts.t('common.error'), signOutTexts.t('profile.sign_out_failed'));
    return false;
  }
}
