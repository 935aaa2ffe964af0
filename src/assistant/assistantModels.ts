import { formatDownloadBytes } from '@/core/downloads/downloadTexts';
import type { LargeFile } from '@/core/downloads/largeFiles.types';
import { modelManifest, modelSources } from '@/models/manifest/modelManifest';
import { folder } from '@/core/tools/folder';
import type { AssistantModel } from '@/core/languages/languageCatalog';

export type { AssistantModel };

export interface AssistantModelConfig {
  /** Its name for travellers, in every language. */
  displayName: string;
  file: LargeFile;
  /** In the language of now. */
  readonly downloadSizeDisplay: string;
  /** What the phone needs for it, in GiB. */
  needs: { memory: number; storage: number };
}

export const GIB = 2 ** 30;
const FOLDER = folder('documents/ai_models');

function config(
  model: AssistantModel,
  displayName: string,
  needs: AssistantModelConfig['needs'],
): AssistantModelConfig {
  const { file, ...facts } = modelManifest.assistant[model];
  return {
    displayName,
    needs,
    get downloadSizeDisplay() {
      return formatDownloadBytes(facts.bytes);
    },
    file: { ...facts, name: displayName, to: `${FOLDER}/${file}`, sources: modelSources(file) },
  };
}

/** The smaller one first. */
export const ASSISTANT_MODELS: readonly AssistantModel[] = ['dessa', 'nuvi'];

export const MODEL_CONFIGS: Record<AssistantModel, AssistantModelConfig> = {
  dessa: config('dessa', 'Dessa', { memory: 3, storage: 1 }),
  nuvi: config('nuvi', 'Nuvi', { memory: 4, storage: 4 }),
};

export const assistantName = (model: AssistantModel): string => MODEL_CONFIGS[model].displayName;

export const readAssistantModel = (value: unknown): AssistantModel | null =>
  ASSISTANT_MODELS.find((model) => model === value) ?? null;
