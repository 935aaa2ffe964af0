import { initializeLlm } from '@/assistant/llmInferenceService';
import { correctTranscript, type CorrectionOptions } from '@/assistant/words/reviewTranscript';
import type { TextKind } from '@/assistant/words/transcriptPrompts';

/** What was heard or photographed, without the recogniser's mistakes where the model finds them. */
export async function verifyText(
  text: string,
  language: string,
  kind: TextKind = 'speech',
  options: Pick<CorrectionOptions, 'noisy' | 'signal'> = {},
): Promise<string> {
  const heard = text.trim();
  if (!heard || !(await initializeLlm().catch(() => false))) return heard;
  return correctTranscript(heard, language, kind, options);
}
