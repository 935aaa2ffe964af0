import { generateResponse, type LlmGenerateOptions } from '@/assistant/llmInferenceService';
import { withoutMarks, withoutPrefixes } from '@/assistant/words/answerText';

import type { CommandContext } from '../commands/command.types';

/** Plain sentences, to show and to speak: models like to add stars, headings and marks of turns. */
const plainAnswer = (written: string): string =>
  withoutPrefixes(withoutMarks(written))
    .replace(/^[^\S\n]*(?:[*-]|#+)[^\S\n]+/gm, '')
    .replace(/\*+(?=\S)|(?<=\S)\*+/g, '')
    .trim();

/** What comes next may change the last word and the signs before it, or take them away. */
const UNSURE_END = /[\s*#-]*[!-~]*$/;

/** Fewer characters are no answer. */
const SHORTEST = 5;

/** The model's answer. On the way the listener hears what there is of it, which only ever grows. */
export async function writeAnswer(
  prompt: string,
  { onAnswerPart, signal }: CommandContext,
  options: Pick<LlmGenerateOptions, 'maxTokens' | 'temperature'>,
): Promise<string | null> {
  let written = '';
  let told = '';
  const answer = await generateResponse(prompt, {
    ...options,
    signal,
    onPartialResult(piece) {
      written += piece;
      const sure = plainAnswer(written.replace(UNSURE_END, ''));
      if (sure.length < SHORTEST || sure === told || !sure.startsWith(told)) return;
      told = sure;
      onAnswerPart?.(sure);
    },
  });
  const whole = plainAnswer(answer);
  return whole.length < SHORTEST ? null : whole;
}
