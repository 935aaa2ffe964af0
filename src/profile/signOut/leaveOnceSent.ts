import { sameUser } from '@/core/session/sameUser';
import { session } from '@/core/session/session';
import type { Unsent } from '@/core/session/sessionSteps';
import { createStateStore } from '@/core/tools/createStateStore';
import { storedValue } from '@/core/tools/stored';
import { dialog } from '@/core/ui/dialog';
import { router } from '@/core/ui/router';
import { clock } from '@/platform/clock/clock';

const PACE_MS = 3000;

/** Holds until the traveller says otherwise, also when the app is closed meanwhile. */
const choice = storedValue<true>({
  key: 'leaves_once_sent',
  read: (stored) => (stored === true ? stored : null),
});

/** What has to be sent before the traveller is signed out. Null while nobody wants that. */
export const leaving = createStateStore<{ awaited: readonly Unsent[] | null }>(
  { awaited: null },
  { name: 'leaveOnceSent' },
);

let home = '/';
let cancel = () => {};

async function look(): Promise<void> {
  try {
    const awaited = await session.unsent({ isAwaited: true });
    if (!leaving.state.awaited) return;
    if (!awaited.length) {
      // There one sees it at work. What is entered elsewhere meanwhile would be lost.
      router.navigate('/profile');
      await session.signOut();
      router.replace(home);
      const { t } = (await import('./signOutTexts')).signOutTexts;
      return dialog.notice(t('profile.signed_out_once_sent'));
    }
    leaving.setState({ awaited });
  } catch (error) {
    console.warn('[profile] Signing out once everything is sent failed:', error);
  }
  if (leaving.state.awaited) lookLater();
}

function lookLater(): void {
  cancel();
  cancel = clock.after(PACE_MS, () => void look());
}

function wait(awaited: readonly Unsent[]): void {
  leaving.setState({ awaited });
  lookLater();
}

export async function leaveOnceSent(unsent: readonly Unsent[]): Promise<void> {
  await choice
    .set(true)
    .catch((error) => console.warn('[profile] A new start of the app ends the wait:', error));
  wait(unsent);
}

export async function stay(): Promise<void> {
  cancel();
  leaving.setState({ awaited: null });
  await choice.remove();
}

/** Before the session is restored. `firstPage`: where one is after signing out. */
export function startLeaving(firstPage: string): void {
  home = firstPage;
  session.onUserChanged(async (user) => {
    const isHere = sameUser();
    if (user && (await choice.get().catch(() => null)) && isHere()) wait([]);
  });
  // However the session ends, the next one is begun on purpose.
  session.onEnding({ clear: stay });
}
