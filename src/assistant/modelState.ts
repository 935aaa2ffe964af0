import type { DownloadErrorKind } from '@/core/downloads/downloadError';
import { createStateStore } from '@/core/tools/createStateStore';
import { storedValue } from '@/core/tools/stored';
import type { ModelState } from '@/models/model.types';
import { modelFamily } from '@/models/modelFamily';
import {
  ASSISTANT_MODELS,
  assistantName,
  MODEL_CONFIGS,
  readAssistantModel,
  type AssistantModel,
} from './assistantModels';

export interface AssistantModelState {
  /** The one that answers. It's always ready. */
  activeModel: AssistantModel | 'none';
  dessaState: ModelState['status'];
  nuviState: ModelState['status'];
  /** From 0 to 1, of the download that runs. */
  downloadProgress: number;
  /** It goes on once the phone is on Wi-Fi. */
  waitsForWifi?: boolean;
  /** Why the last download has failed. */
  errorKind?: DownloadErrorKind;
}

/** The model that is to be fetched on Wi-Fi, also after the app's end. */
export const wifiQueue = storedValue<{ model: AssistantModel; queuedAt: number }>({
  key: 'assistant_wifi_queue_v1',
  read(value) {
    const { model, queuedAt } = Object(value);
    const known = readAssistantModel(model);
    return known && { model: known, queuedAt: Number(queuedAt) };
  },
});

const unfinished = storedValue<{ model: AssistantModel; interrupted: boolean }>({
  key: 'ai_model_download_resumable',
  read(value) {
    const { model, interrupted } = Object(value);
    const known = readAssistantModel(model);
    return known && { model: known, interrupted: interrupted === true };
  },
});

export const assistants = modelFamily({
  tag: '[ModelManager]',
  models: ASSISTANT_MODELS.map((id) => ({
    id,
    name: assistantName(id),
    files: [MODEL_CONFIGS[id].file],
  })),
  retryDelays: [2000, 4000, 8000, 16_000],
  paused: {
    async get() {
      const last = await unfinished.get();
      return last && !last.interrupted ? [last.model] : [];
    },
    set: ([model]) => (model ? unfinished.set({ model, interrupted: false }) : unfinished.remove()),
  },
});

export const modelStore = createStateStore<AssistantModelState>(
  { activeModel: 'none', dessaState: 'missing', nuviState: 'missing', downloadProgress: 0 },
  { name: 'ModelManager' },
);

export const statusOf = (model: AssistantModel) => modelStore.state[`${model}State`];
