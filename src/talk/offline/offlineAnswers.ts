import { assistantName } from '@/assistant/assistantModels';
import { analyzeDeviceCapability } from '@/assistant/deviceCapability';
import { initializeLlm } from '@/assistant/llmInferenceService';
import { modelManager } from '@/assistant/modelManager';
import { assistantSheetTexts } from '@/assistant/sheet/assistantSheetTexts';
import type { VoiceCommandType } from '@/records/voiceCommand';
import { tripCache } from '@/trips/copies/tripCache';

import type { CommandContext, CommandResult, OfflineReason } from '../commands/command.types';
import { offlineTexts } from './offlineTexts';
import { buildOfflineQAPrompt, type TripContext } from './questionPrompt';
import { refusal } from './refusal';
import { readTrips } from './savedTrips';
import { writeAnswer } from './writeAnswer';

const { t } = offlineTexts;

export const needsConnectionMessage = (reason: OfflineReason = 'no_network'): string =>
  t(
    reason === 'weak_signal'
      ? 'common.voice_cmd_weak_connection'
      : 'common.voice_cmd_needs_connection',
  );

export const needsConnection = (
  command: VoiceCommandType,
  reason?: OfflineReason,
): CommandResult => ({
  success: false,
  command,
  error: needsConnectionMessage(reason),
  errorKind: 'offline',
});

/** Offers the assistant that this phone could run, if any. */
async function withoutAssistant(
  command: VoiceCommandType,
  reason: OfflineReason = 'no_network',
): Promise<CommandResult> {
  const failure = { success: false, command, errorKind: 'offline' } as const;
  const capability = await analyzeDeviceCapability().catch(() => null);
  const model = capability?.recommendedModel ?? 'none';
  if (model === 'none') return { ...failure, error: needsConnectionMessage(reason) };
  const key =
    reason === 'weak_signal'
      ? 'common.voice_cmd_weak_get_assistant'
      : 'common.voice_cmd_offline_get_assistant';
  return { ...failure, error: t(key, { name: assistantName(model) }), needsAssistant: true };
}

const MOST_REGIONS = 3;

/** Where the question may be about: the trip that is open, else the first saved ones. */
async function gatherTripContext(tripId?: string): Promise<TripContext | null> {
  try {
    const saved = await tripCache.getAllCachedTripIds();
    const open = saved.filter(({ id }) => String(id) === String(tripId));
    const regionsOf = async (refs: typeof saved) =>
      (await readTrips(refs)).flatMap(({ bundle }) => bundle.trip.region || []);
    let regions = (await regionsOf(open)).slice(0, 1);
    if (!regions.length) regions = await regionsOf(saved.slice(0, MOST_REGIONS));
    return regions.length ? { regions } : null;
  } catch {
    return null;
  }
}

/** The answer of the assistant on this phone. */
export async function answerQuestionOffline(
  question: string,
  context: CommandContext,
): Promise<CommandResult> {
  const command = 'AnswerQuestion';
  await modelManager.initialize();
  if (!modelManager.isReady()) return withoutAssistant(command, context.offlineReason);
  if (!(await initializeLlm()))
    return { success: false, command, error: assistantSheetTexts.t('assistant.not_started') };
  try {
    const trip = await gatherTripContext(context.tripId);
    const prompt = buildOfflineQAPrompt(question, trip, context.conversationSummary);
    const answer = await writeAnswer(prompt, context, { maxTokens: 256, temperature: 0.7 });
    return answer
      ? { success: true, command, responseText: answer }
      : refusal(command, 'common.voice_cmd_could_not_generate_answer');
  } catch (error) {
    // Nobody waits for it any more.
    if (context.signal?.aborted) return { success: false, command };
    console.warn('[OfflineQAService] Offline Q&A failed:', error);
    return refusal(command, 'common.voice_cmd_failed_generate_answer');
  }
}
