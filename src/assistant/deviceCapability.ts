import { getFreeBytes } from '@/core/downloads/freeSpace';
import { deviceFacts } from '@/platform/app/deviceFacts';
import { ASSISTANT_MODELS, GIB, MODEL_CONFIGS, type AssistantModel } from './assistantModels';
import { modelManager } from './modelManager';
import { assistants } from './modelState';

export interface DeviceCapability {
  canRunAI: boolean;
  recommendedModel: AssistantModel | 'none';
  availableModels: AssistantModel[];
  /** In GiB, as is the free storage. */
  totalRAMGb: number;
  freeStorageGb: number;
  /** What the phone has too little of for any model. */
  lacks?: 'memory' | 'storage';
}

/** A phone that doesn't tell is taken for one of 4 GiB. */
export const getDeviceRAMGb = (): number => deviceFacts.memoryGiB() || 4;

/** Why this phone can't run a model, if so. */
export function lackOf(
  model: AssistantModel,
  { availableModels, totalRAMGb }: DeviceCapability,
): 'memory' | 'storage' | undefined {
  if (availableModels.includes(model)) return undefined;
  return totalRAMGb < MODEL_CONFIGS[model].needs.memory ? 'memory' : 'storage';
}

/** Which models this phone can run, or could after their download. */
export async function analyzeDeviceCapability(): Promise<DeviceCapability> {
  await modelManager.initialize();
  const freeStorageGb = ((await getFreeBytes()) ?? 10 * GIB) / GIB;
  const totalRAMGb = getDeviceRAMGb();
  const hasMemory = (model: AssistantModel) => totalRAMGb >= MODEL_CONFIGS[model].needs.memory;
  const hasRoom = (model: AssistantModel) => {
    const { needs, file } = MODEL_CONFIGS[model];
    // What lies there already needs no more room.
    const there = (assistants.state(model).progress * file.bytes) / GIB;
    return assistants.isReady(model) || freeStorageGb + there >= needs.storage;
  };
  const availableModels = ASSISTANT_MODELS.filter((model) => hasMemory(model) && hasRoom(model));
  return {
    canRunAI: availableModels.length > 0,
    recommendedModel: availableModels.at(-1) ?? 'none',
    availableModels,
    totalRAMGb,
    freeStorageGb,
    ...(!availableModels.length && { lacks: hasMemory('dessa') ? 'storage' : 'memory' }),
  };
}
