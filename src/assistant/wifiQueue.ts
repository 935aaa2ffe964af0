import { checkFreeSpace } from '@/core/downloads/freeSpace';
import { isOnUnmeteredWifi } from '@/core/downloads/unmeteredWifi';
import { clock } from '@/platform/clock/clock';
import { MODEL_CONFIGS, type AssistantModel } from './assistantModels';
import { modelManager } from './modelManager';
import { assistants, statusOf, wifiQueue as queued } from './modelState';

export type QueuedAssistantOutcome =
  | { outcome: 'nothing_queued' }
  | { outcome: 'already_have' | 'busy' | 'not_on_wifi' | 'started'; model: AssistantModel }
  | {
      outcome: 'no_space';
      model: AssistantModel;
      bytesNeeded: number;
      /** Null when the phone doesn't tell. */
      bytesFree: number | null;
    };

/** The model is fetched once the phone is on Wi-Fi. It takes the place of one that waited before. */
export const queueAssistantForWifi = (model: AssistantModel): Promise<void> =>
  queued.set({ model, queuedAt: clock.now() });

export const getQueuedAssistant = async (): Promise<AssistantModel | null> =>
  (await queued.get().catch(() => null))?.model ?? null;

export const clearAssistantWifiQueue = (): Promise<void> => queued.remove().catch(() => undefined);

/** Begins the download that waits for Wi-Fi, when its time has come. Doesn't wait for its end. */
export async function maybeStartQueuedAssistant(): Promise<QueuedAssistantOutcome> {
  const model = await getQueuedAssistant();
  if (!model) return { outcome: 'nothing_queued' };
  await modelManager.initialize();
  if (statusOf(model) === 'ready') {
    await clearAssistantWifiQueue();
    return { outcome: 'already_have', model };
  }
  if (modelManager.isDownloading()) return { outcome: 'busy', model };
  if (!isOnUnmeteredWifi()) return { outcome: 'not_on_wifi', model };
  const missing = MODEL_CONFIGS[model].file.bytes * (1 - assistants.state(model).progress);
  const { ok, bytesNeeded, bytesFree } = await checkFreeSpace(missing);
  await clearAssistantWifiQueue();
  if (!ok) return { outcome: 'no_space', model, bytesNeeded, bytesFree };
  // A failure shows in the manager's state.
  modelManager.downloadModel(model).catch(() => undefined);
  return { outcome: 'started', model };
}
