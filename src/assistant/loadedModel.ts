import { createStateStore } from '@/core/tools/createStateStore';
import { series } from '@/core/tools/series';
import { appState } from '@/platform/app/appState';
import { clock } from '@/platform/clock/clock';
import { languageModel } from '@/platform/languageModel/languageModel';
import type { LoadedLanguageModel } from '@/platform/languageModel/languageModel.types';
import { modelManager } from './modelManager';

export const TAG = '[LLM]';

/** "cold" while no model is in memory. */
export type LlmWarmupState = 'cold' | 'warming' | 'warm';

/** For the hint that screens show while the model loads. */
export const llmWarmup = createStateStore<LlmWarmupState>('cold', { name: 'LLM' });

/** Requests, loading and unloading: one at a time, so that no request loses its model. */
export const inTurn = series();

let loaded: { path: string; model: LoadedLanguageModel } | null = null;

const isActive = (path: string) => path === modelManager.getActiveModelPath();
const warmth = (state: LlmWarmupState) => {
  if (llmWarmup.state !== state) llmWarmup.replaceState(state);
};

async function release(): Promise<void> {
  const old = loaded;
  loaded = null;
  warmth('cold');
  await old?.model.release().catch((error) => console.warn(`${TAG} Error releasing model:`, error));
}

/** Ends when the memory is free. What waits or runs comes to its end first. */
export const unloadModel = (): Promise<void> => inTurn(release);

const unloadFormer = () =>
  inTurn(async () => {
    if (loaded && !isActive(loaded.path)) await release();
  });

// A model that is only being loaded now leaves as well: these wait for it.
modelManager.onStateChange(() => void unloadFormer());
/** Android asks an app for its memory when another one comes to the front. */
appState.onChange((isInFront) => void (isInFront || unloadModel()));

export const isLlmReady = (): boolean => !!loaded && isActive(loaded.path);

/** The active model, or null when none loads. To be called in turn. */
export async function loadActiveModel(): Promise<LoadedLanguageModel | null> {
  await modelManager.initialize();
  const path = modelManager.getActiveModelPath();
  if (path && loaded?.path === path) return loaded.model;
  await release();
  if (!path) return null;
  warmth('warming');
  const begun = clock.running();
  try {
    const model = await languageModel.load(path);
    loaded = { path, model };
    console.log(`${TAG} Model loaded in ${clock.running() - begun} ms`);
    warmth('warm');
    return model;
  } catch (error) {
    console.warn(`${TAG} Failed to initialize:`, error);
    warmth('cold');
    return null;
  }
}
