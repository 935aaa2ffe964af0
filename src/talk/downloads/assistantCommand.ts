import {
  ASSISTANT_MODELS,
  assistantName,
  MODEL_CONFIGS,
  type AssistantModel,
} from '@/assistant/assistantModels';
import { analyzeDeviceCapability, getDeviceRAMGb } from '@/assistant/deviceCapability';
import { modelManager } from '@/assistant/modelManager';
import { checkFreeSpace } from '@/core/downloads/freeSpace';
import { isOnUnmeteredWifi } from '@/core/downloads/unmeteredWifi';
import heardAs from '@/sentences/assistantNames.json';
import type { CommandArgs } from '@/records/voiceCommand';
import { initDownloadCenter, startAssistant } from '@/saving/center/downloadCenter';

import type { CommandContext, CommandResult } from '../commands/command.types';
import { downloadCommandTexts } from './downloadCommandTexts';
import { accepted, refused } from './downloadResults';

const command = 'DownloadAssistant';

function normalizeAssistantModel(value: unknown): AssistantModel | null {
  const plain = (name: string) => name.toLowerCase().replace(/[\s_-]+/g, '');
  const said = typeof value === 'string' ? plain(value) : '';
  return ASSISTANT_MODELS.find((model) => heardAs[model].map(plain).includes(said)) ?? null;
}

const sizeOf = (model: AssistantModel) => MODEL_CONFIGS[model].file.bytes;
const hasMemoryFor = (model: AssistantModel) =>
  getDeviceRAMGb() >= MODEL_CONFIGS[model].needs.memory;

function cannotRun(model: AssistantModel): CommandResult {
  const { t } = downloadCommandTexts;
  const error = hasMemoryFor('dessa')
    ? t('common.voice_cmd_model_cannot_run', {
        name: assistantName(model),
        other: assistantName('dessa'),
      })
    : t('common.voice_cmd_assistant_cannot_run');
  return { success: false, command, error };
}

/** Brings an assistant to the phone: the one that was named, else the one that suits the phone. */
export async function handleDownloadAssistant(
  args: CommandArgs,
  context: CommandContext,
): Promise<CommandResult> {
  await initDownloadCenter();
  const asked = normalizeAssistantModel(args.model);
  const state = modelManager.getState();
  const isReady = (model: AssistantModel) => state[`${model}State`] === 'ready';
  const about = (model: AssistantModel) =>
    ({ command, target: { kind: 'assistant', model } }) as const;

  const there = asked ? isReady(asked) && asked : ASSISTANT_MODELS.find(isReady);
  if (there) return accepted({ ...about(there), verdict: 'already_ready' }, context);
  const busy = ASSISTANT_MODELS.find((model) => state[`${model}State`] === 'downloading');
  if (busy) {
    const progress = Math.round(Math.min(1, state.downloadProgress) * 100);
    return accepted({ ...about(busy), verdict: 'running', progress }, context);
  }

  const last = await modelManager.hasPausedDownload().catch(() => null);
  const paused = last && (!asked || asked === last.model) ? last : null;
  const { recommendedModel } = await analyzeDeviceCapability();
  // A phone that only lacks room runs the smaller one as soon as it has some.
  const suited = recommendedModel === 'none' ? 'dessa' : recommendedModel;
  const model = paused?.model ?? asked ?? suited;
  if (!hasMemoryFor(model)) return cannotRun(model);

  const arrived = paused?.progress ?? 0;
  const progress = paused ? Math.round(arrived * 100) : undefined;
  const { ok, bytesNeeded, bytesFree } = await checkFreeSpace(sizeOf(model) * (1 - arrived));
  if (!ok) {
    const canOffer =
      model === 'nuvi' && !isReady('dessa') && (await checkFreeSpace(sizeOf('dessa'))).ok;
    return refused({
      ...about(model),
      verdict: 'no_space',
      bytesNeeded,
      bytesFree: bytesFree ?? undefined,
      ...(canOffer && { offerModel: 'dessa' }),
    });
  }
  if (!isOnUnmeteredWifi())
    return accepted({ ...about(model), verdict: 'ask_wifi', progress }, context);
  // A failure shows in the manager's state.
  (paused ? modelManager.resumeDownload() : startAssistant(model)).catch(() => undefined);
  return accepted({ ...about(model), verdict: paused ? 'resumed' : 'started', progress }, context);
}
