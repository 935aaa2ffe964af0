/*
 * Feeds the download center with at most one row about the assistant. `start` finds out which
 * model suits the phone and follows the model manager; after each change it looks for a paused
 * download and then reports. `items` builds the row on demand from the manager's state and the two
 * variables below, so these must be up to date before `changed` is called.
 */
import { assistantName, ASSISTANT_MODELS, MODEL_CONFIGS } from '@/assistant/assistantModels';
import type { AssistantModel } from '@/assistant/assistantModels';
import { analyzeDeviceCapability } from '@/assistant/deviceCapability';
import { modelManager, type PausedAssistantDownload } from '@/assistant/modelManager';

import { getReadiness } from '../ready/tripReadiness';
import type { DownloadCenterItem, DownloadSource } from './downloadCenter.types';

let recommended: AssistantModel | null = null;
let paused: PausedAssistantDownload | null = null;

/** Null when this phone can't run one, and until that is known. */
export const getRecommendedAssistant = (): AssistantModel | null => recommended;

/** Ends when the model is on the phone. */
export async function startAssistant(model: AssistantModel | null = recommended): Promise<void> {
  if (!model) throw new Error('This phone cannot run an assistant');
  await modelManager.downloadModel(model);
}

/**
 * Without `part` the row has no progress at all, which differs from a progress of 0. With 0.256 it
 * shows 26 percent, and the same share of the file's size as bytes done.
 */
const itemOf = (
  model: AssistantModel,
  rest: Pick<DownloadCenterItem, 'status' | 'errorKind' | 'waitsForWifi'>,
  part?: number,
): DownloadCenterItem => {
  const bytesTotal = MODEL_CONFIGS[model].file.bytes;
  return {
    id: 'assistant',
    kind: 'assistant',
    model,
    name: assistantName(model),
    bytesTotal,
    ...(part !== undefined && {
      progress: Math.round(part * 100),
      bytesDone: Math.round(part * bytesTotal),
    }),
    ...rest,
  };
};

/**
 * The first match wins: running, then paused, then failed, then missing. A paused download
 * therefore hides the failure of another model.
 */
function item(): DownloadCenterItem | null {
  const state = modelManager.getState();
  const { downloadProgress, errorKind, waitsForWifi } = state;
  const inState = (status: 'downloading' | 'error' | 'ready') =>
    ASSISTANT_MODELS.find((model) => state[`${model}State`] === status);
  const downloading = inState('downloading');
  if (downloading)
    return itemOf(downloading, { status: 'running', waitsForWifi }, Math.min(1, downloadProgress));
  if (paused) {
    const status = paused.interrupted ? 'stopped' : 'paused';
    return itemOf(paused.model, { status, errorKind }, paused.progress);
  }
  const failed = inState('error');
  // No progress is given here, and a failure without a known kind is named `unknown`.
  if (failed) return itemOf(failed, { status: 'failed', errorKind: errorKind ?? 'unknown' });
  // Somebody who travels soon would need it.
  const isWanted = !inState('ready') && getReadiness().trips.length > 0;
  return isWanted && recommended ? itemOf(recommended, { status: 'missing' }) : null;
}

export const assistantSource: DownloadSource = {
  async start(changed) {
    async function look(): Promise<void> {
      // If the question fails, it counts as no paused download, so the list is still told of the
      // change.
      paused = await modelManager.hasPausedDownload().catch(() => null);
      changed();
    }
    // Subscribed before the phone is examined, so a change during that wait isn't missed.
    modelManager.onStateChange(() => void look());
    // A failed examination counts as a phone that can't run an assistant.
    const capability = await analyzeDeviceCapability().catch(() => null);
    const model = capability?.canRunAI ? capability.recommendedModel : 'none';
    recommended = model === 'none' ? null : model;
    await look();
  },

  items: () => [item()].filter((one) => one !== null),

  // A failed download is started anew for its model; any other goes on from the paused one.
  resume: ({ status, model }) =>
    status === 'failed' && model
      ? modelManager.downloadModel(model)
      : modelManager.resumeDownload(),

  cancel: modelManager.cancelDownload,
};
