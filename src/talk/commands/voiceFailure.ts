/*
 * Tells failures worth another try from final ones, and builds the answer for a command that needs
 * an account. Both go by their input alone and keep no state.
 */
import { failureOf } from '@/core/client/failure';
import { getSignInReasonForCommand } from '@/sentences/commandTable';
import type { VoiceCommandType } from '@/records/voiceCommand';

import type { CommandResult, VoiceFailureKind } from './command.types';
import { voiceFailureTexts } from './voiceFailureTexts';

/** Why a request has failed, when it may go well another time. */
export function classifyVoiceFailure(error: unknown): VoiceFailureKind | undefined {
  const { kind, status } = failureOf(error);
  if (status === 429) return 'busy';
  // Any other status decides by itself: 503 gives 'server', 404 gives undefined. The kind counts
  // only when there is no status.
  if (status !== null) return status >= 500 ? 'server' : undefined;
  return kind === 'timeout' || kind === 'network' ? kind : undefined;
}

/** Every kind passes. What doesn't has none. */
export const isRetryableFailure = (kind: VoiceFailureKind | undefined): boolean => !!kind;

export const loginRequiredResult = (command: VoiceCommandType): CommandResult => ({
  success: false,
  command,
  needsLogin: true,
  signInReason: getSignInReasonForCommand(command),
  error: voiceFailureTexts.t('common.voice_cmd_login_required'),
});
