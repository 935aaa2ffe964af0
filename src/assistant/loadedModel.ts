import { createStateStore } from '@/core/tools/createStateStore';
import { modelInMemory } from '@/models/modelInMemory';
import { clock } from '@/platform/clock/clock';
import { languageModel } from '@/platform/languageModel/languageModel';
import type { LoadedLanguageModel } from '@/platform/languageModel/languageModel.types';
import { ASSISTANT_MODELS, MODEL_CONFIGS, type AssistantModel } from './assistantModels';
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

interface ActiveModel {
  name: AssistantModel;
  model: LoadedLanguageModel;
}

/** The active model, or null when none loads. To be called in turn. */
export async function loadActiveModel(): Promise<ActiveModel | null> {
  await modelManager.initialize();
  const path = modelManager.getActiveModelPath();
  const name = ASSISTANT_MODELS.find((one) => MODEL_CONFIGS[one].file.to === path);
  if (!path || !name) {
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
    return { name, model };
  } catch (error) {
    console.warn(`${TAG} Failed to initialize:`, error);
    warmth('cold');
    return null;
  }
}
