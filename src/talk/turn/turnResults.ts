/*
 * Makes the results of turns that come to no answer, from a known reason or a caught error.
 */
import { getNetworkErrorMessage } from '@/core/client/networkErrors';

import type { CommandResult } from '../commands/command.types';
import { classifyVoiceFailure } from '../commands/voiceFailure';
import { turnTexts } from './turnTexts';

/** What a cancelled request comes to. */
export const NOTHING: CommandResult = { success: false, command: 'AnswerQuestion' };

/**
 * Spreading makes a new object, so `run`, which compares with NOTHING by identity, still reports
 * this refusal.
 */
export const refused = (why: keyof typeof turnTexts.rows): CommandResult => ({
  ...NOTHING,
  error: turnTexts.t(why),
});

export const failed = (error: unknown): CommandResult => ({
  ...NOTHING,
  error: getNetworkErrorMessage(error, turnTexts.t('common.voice_cmd_failed_process')),
  errorKind: classifyVoiceFailure(error),
});
