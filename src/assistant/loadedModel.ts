import { createStateStore } from '@/core/tools/createStateStore';
import { modelInMemory } from '@/models/modelInMemory';
import { clock } from '@/platform/clock/clock';
import { languageModel } from '@/platform/languageModel/languageModel';
import type { LoadedLanguageModel } from '@/platform/languageModel/languageModel.types';
import { modelManager } from './modelManager';

export const TAG = '[LLM]';

/** "cold" while no model is in memory. */
export type LlmWarmupState = 'cold' | 'warming' | 'warm';

/** For the hint that screens show while the model loads. */
export const llmWarmup = createStateStore<LlmWarmupState>('cold', { name: 'LLM' });

const warmth = (state: LlmWarmupState) => {
  if (llmWarmup.state !== state) llmWarmup.replaceState(state);
};

const memory = modelInMemory<LoadedLanguageModel>({
  tag: TAG,
  async release(model) {
    warmth('cold');
    await model.release();
  },
});
/** Requests take turns with loading and unloading. */
export const { inTurn, unload: unloadModel } = memory;

const isActive = () => memory.key() === modelManager.getActiveModelPath();
export const isLlmReady = (): boolean => !!memory.key() && isActive();

// A model that is only being loaded now leaves as well: these wait for it.
modelManager.onStateChange(
  () => void inTurn(async () => void (memory.key() && !isActive() && (await memory.leave()))),
);

/** The active model, or null when none loads. To be called in turn. */
export async function loadActiveModel(): Promise<LoadedLanguageModel | null> {
  await modelManager.initialize();
  const path = modelManager.getActiveModelPath();
  if (!path) {
    await memory.leave();
    return null;
  }
  const begun = clock.running();
  try {
    const model = await memory.load(path, async () => {
      warmth('warming');
      const loaded = await languageModel.load(path);
      console.log(`${TAG} Model loaded in ${clock.running() - begun} ms`);
      return loaded;
    });
    warmth('warm');
    return model;
  } catch (error) {
    console.warn(`${TAG} Failed to initialize:`, error);
    warmth('cold');
    return null;
  }
}
