import { apiFetchJSON } from '@/core/client/apiFetch';
import { ENV } from '@/core/client/env';
import { clock } from '@/platform/clock/clock';
import { dialog } from '@/core/ui/dialog';
import { openLink } from '@/core/ui/links';
import { offerStoreUpdate } from '@/platform/app/appUpdate';
import { build } from '@/platform/app/build';
import { openAddress } from '@/platform/sharing/openAddress';

import { updateTexts } from './updateTexts';
import { type AppUpdate, shouldForceUpdate } from './versions';

const STORE_EVERY_MS = 4 * 3_600_000;
const SUPPORT_EVERY_MS = 5 * 60_000;

/** Runs once at a time, and no sooner than `ms` after its last start, however that ended. */
function every(ms: number, name: string, work: () => Promise<void>) {
  let running = false;
  let last = -Infinity;
  return {
    async run(): Promise<void> {
      if (running || clock.isWithin(ms, last)) return;
      running = true;
      last = clock.now();
      await work().catch((error) => console.warn(`[${name}] check failed:`, error));
      running = false;
    },
    soon: () => void (last = -Infinity),
  };
}

const store = every(STORE_EVERY_MS, 'StoreUpdate', async () => {
  if (!ENV.IS_DEVELOPMENT) await offerStoreUpdate();
});

/** The store has a scheme of its own, beside its web pages. */
const openStore = (address: string): Promise<boolean> =>
  /^market:/i.test(address)
    ? openAddress(address).then(
        () => true,
        () => false,
      )
    : openLink(address);

let asking = false;

/** Stays until the traveller goes to the store, and comes back with them if nothing changed. */
function askToUpdate({ title, message, android_store_url: address }: AppUpdate): void {
  if (asking) return;
  asking = true;
  const { t } = updateTexts;
  async function update() {
    asking = false;
    support.soon();
    if (address && !(await openStore(address)))
      console.warn('[ForceUpdate] failed to open store URL:', address);
  }
  dialog.ask({
    title: title || t('app_update.force_title'),
    message: message || t('app_update.force_message'),
    buttons: [{ text: t('app_update.update'), onPress: update }],
    cancelable: false,
  });
}

const support = every(SUPPORT_EVERY_MS, 'ForceUpdate', async () => {
  const answer = await apiFetchJSON<AppUpdate | null>('/api/app_update');
  if (answer && shouldForceUpdate(answer, build.version)) askToUpdate(answer);
});

export async function checkForUpdates(): Promise<void> {
  await Promise.all([store.run(), support.run()]);
}
