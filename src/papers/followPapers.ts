import { session } from '@/core/session/session';
import { appState } from '@/platform/app/appState';
import { clock } from '@/platform/clock/clock';
import { network } from '@/platform/network/network';

/** The first screen comes first, and so does whatever the traveller is back for. */
const SETTLE_MS = 5000;
/** An app that comes to the front every minute asks no more often than this. */
const AGAIN_MS = 5 * 60_000;

async function bringNew(): Promise<void> {
  const userId = session.store.getState().user?.id;
  if (!userId || !network.state().online) return;
  await (await import('./bringNewPapers')).bringNewPapers(userId);
}

/** What is added on another phone comes to the trips that are saved on this one. */
export function followPapers(): void {
  let lookedAt = -Infinity;
  let stopWaiting = () => {};
  function look({ again = false } = {}): void {
    if (!again && clock.running() - lookedAt < AGAIN_MS) return;
    stopWaiting();
    stopWaiting = clock.after(SETTLE_MS, () => {
      lookedAt = clock.running();
      void bringNew().catch((error) => console.warn('[Papers] Saved trips not followed:', error));
    });
  }
  session.onUserChanged((user) => user && look({ again: true }));
  network.onChange((now, before) => {
    if (now.online && (!before.online || now.wifi !== before.wifi)) look({ again: true });
  });
  appState.onChange((active) => active && look());
}
