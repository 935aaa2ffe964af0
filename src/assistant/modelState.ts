import type { DownloadErrorKind } from '@/core/downloads/downloadError';
import { createStateStore } from '@/core/tools/createStateStore';
import { storedValue } from '@/core/tools/stored';
import { readAssistantModel, type AssistantModel } from './assistantModels';

/** "not_downloaded" is also a model whose download can be resumed. */
export type ModelStatus = 'not_downloaded' | 'downloading' | 'ready' | 'error';

export interface AssistantModelState {
  /** The one that answers. It's always ready. */
  activeModel: AssistantModel | 'none';
  dessaState: ModelStatus;
  nuviState: ModelStatus;
  /** From 0 to 1, of the present or last download. */
  downloadProgress: number;
  /** The present download goes on once the phone is on Wi-Fi. */
  waitsForWifi?: boolean;
  /** Why the last download can't be resumed. */
  error?: string;
  errorKind?: DownloadErrorKind;
}

export const modelStore = createStateStore<AssistantModelState>(
  {
    activeModel: 'none',
    dessaState: 'not_downloaded',
    nuviState: 'not_downloaded',
    downloadProgress: 0,
  },
  { name: 'ModelManager' },
);

export const statusOf = (model: AssistantModel): ModelStatus => modelStore.state[`${model}State`];

export const setStatus = (
  model: AssistantModel,
  status: ModelStatus,
  more: Partial<AssistantModelState> = {},
): void => modelStore.setState({ [`${model}State`]: status, ...more });

export const TAG = '[ModelManager]';
export const warn = (what: string) => (error: unknown) => console.warn(`${TAG} ${what}:`, error);

/** The rest is seen from the files. */
const storedState = storedValue<Pick<AssistantModelState, 'activeModel'>>({
  key: 'ai_model_state',
  read: (value) => ({ activeModel: readAssistantModel(Object(value).activeModel) ?? 'none' }),
});

export const savedChoice = async (): Promise<AssistantModelState['activeModel']> =>
  (await storedState.get().catch(() => null))?.activeModel ?? 'none';

export const saveState = (): Promise<void> =>
  storedState
    .set({ activeModel: modelStore.state.activeModel })
    .catch(warn('Could not save the state'));

/** The model that is to be fetched on Wi-Fi, also after the app's end. */
export const wifiQueue = storedValue<{ model: AssistantModel; queuedAt: number }>({
  key: 'assistant_wifi_queue_v1',
  read(value) {
    const { model, queuedAt } = Object(value);
    const known = readAssistantModel(model);
    return known && { model: known, queuedAt: Number(queuedAt) };
  },
});

export interface UnfinishedDownload {
  model: AssistantModel;
  /** It stopped by itself. */
  interrupted: boolean;
}

const storedUnfinished = storedValue<UnfinishedDownload>({
  key: 'ai_model_download_resumable',
  read(value) {
    const { model, interrupted } = Object(value);
    const known = readAssistantModel(model);
    return known && { model: known, interrupted: interrupted === true };
  },
});

/** The download that runs or can be resumed. */
export const unfinished = {
  get: (): Promise<UnfinishedDownload | null> => storedUnfinished.get().catch(() => null),
  set: (download: UnfinishedDownload): Promise<void> =>
    storedUnfinished.set(download).catch(warn('Could not note the download')),
  remove: (): Promise<void> =>
    storedUnfinished.remove().catch(warn('Could not forget the download')),
};
