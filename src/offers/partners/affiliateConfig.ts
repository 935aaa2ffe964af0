import { apiFetchJSON } from '@/core/client/apiFetch';
import { createStateStore } from '@/core/tools/createStateStore';
import { storedValue } from '@/core/tools/stored';
import { clock } from '@/platform/clock/clock';
import type { AffiliateConfig } from '@/records/affiliateConfig';

const stored = storedValue<AffiliateConfig | null>({
  key: 'affiliate_config_v2',
  read: (value) => (value && typeof value === 'object' ? value : null),
});

/** Undefined until it was asked for, and null where the backend has no partners or doesn't answer. */
const store = createStateStore<{ config: AffiliateConfig | null | undefined }>(
  { config: undefined },
  { name: 'affiliateConfig' },
);
let askedAt: number | null = null;

async function readStored(): Promise<void> {
  const config = await stored.get().catch(() => null);
  if (config) store.setState({ config });
}

async function ask(): Promise<void> {
  const config = await apiFetchJSON<AffiliateConfig | null>('/api/affiliate_config');
  if (JSON.stringify(config) === JSON.stringify(store.getState().config)) return;
  store.setState({ config });
  await stored.set(config);
}

export const affiliateConfig = {
  subscribe: store.subscribe,
  get: () => store.getState().config,
  /**
   * Asks for the partners again, unless that was done less than `pause` ago, successfully or not. What
   * is known stays in use meanwhile.
   */
  async refresh(pause: number): Promise<void> {
    if (askedAt !== null && clock.isWithin(pause, askedAt)) return;
    const isFirst = askedAt === null;
    askedAt = clock.now();
    if (isFirst) await readStored();
    await ask().catch((error) => {
      console.warn('[affiliateConfig] not loaded:', error);
      if (store.getState().config) return;
      // Without partners nothing can be booked, so the next one to ask doesn't wait.
      askedAt = null;
      store.setState({ config: null });
    });
  },
};
