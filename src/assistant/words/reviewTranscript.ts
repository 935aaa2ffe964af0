import { generateResponse, type LlmGenerateOptions } from '../llmInferenceService';
import {
  buildCompletenessReviewPrompt,
  buildTranscriptCorrectionPrompt,
  type TextKind,
} from './transcriptPrompts';

const objectWith = (name: string, type: 'boolean' | 'string') => ({
  type: 'object',
  properties: { [name]: { type } },
  required: [name],
});
export const COMPLETENESS_JSON_SCHEMA = objectWith('complete', 'boolean');
export const CORRECTION_JSON_SCHEMA = objectWith('text', 'string');

/** A correction that is much shorter or longer than the text says something else. */
export const CORRECTION_MIN_LENGTH_RATIO = 0.5;
export const CORRECTION_MAX_LENGTH_RATIO = 1.6;

/** Null when the answer says neither. */
export function parseCompletenessReview(answer: string): boolean | null {
  const value = answer.match(/complete"?\s*:\s*(true|false)/i)?.[1] ?? answer.trim();
  if (/^(?:true|complete)$/i.test(value)) return true;
  return /^(?:false|incomplete|partial)$/i.test(value) ? false : null;
}

/** Whether a speaker's words end with a thought. True on any doubt, so that nothing is held back. */
export async function reviewTranscriptCompleteness(
  transcript: string,
  language: string,
): Promise<boolean> {
  const text = transcript.trim();
  if (!text) return true;
  try {
    const answer = await generateResponse(buildCompletenessReviewPrompt(text, language), {
      maxTokens: 16,
      temperature: 0.1,
      jsonSchema: COMPLETENESS_JSON_SCHEMA,
    });
    return parseCompletenessReview(answer) ?? true;
  } catch (error) {
    console.warn('[LLM] Completeness review failed, treating as complete:', error);
    return true;
  }
}

function parsed(json: string): unknown {
  try {
    return JSON.parse(json);
  } catch {
    return undefined;
  }
}

/** Null when the answer holds no text. An answer that was cut off may still hold all of it. */
export function parseTranscriptCorrection(answer: string): string | null {
  const whole = parsed(answer) as { text?: unknown } | null | undefined;
  if (typeof whole?.text === 'string') return whole.text.trim() || null;
  const quoted = answer.match(/"text"\s*:\s*("(?:[^"\\]|\\.)*")/s)?.[1];
  if (!quoted) return null;
  const text = parsed(quoted);
  return (typeof text === 'string' ? text : quoted.slice(1, -1)).trim() || null;
}

export interface CorrectionOptions extends Omit<
  LlmGenerateOptions,
  'maxTokens' | 'temperature' | 'jsonSchema'
> {
  /** The recogniser is rough for this language. */
  noisy?: boolean;
}

/** The text without the recogniser's mistakes, or as it was when the model is of no help. */
export async function correctTranscript(
  transcript: string,
  language: string,
  kind: TextKind = 'speech',
  { noisy, ...options }: CorrectionOptions = {},
): Promise<string> {
  const text = transcript.trim();
  if (!text) return text;
  try {
    const prompt = buildTranscriptCorrectionPrompt(text, language, kind, { noisy });
    const answer = await generateResponse(prompt, {
      ...options,
      maxTokens: Math.max(64, 2 * text.length),
      temperature: 0.1,
      jsonSchema: CORRECTION_JSON_SCHEMA,
    });
    const correction = parseTranscriptCorrection(answer);
    const ratio = (correction?.length ?? 0) / text.length;
    if (correction && ratio >= CORRECTION_MIN_LENGTH_RATIO && ratio <= CORRECTION_MAX_LENGTH_RATIO)
      return correction;
    console.warn('[LLM] Transcript correction unusable, keeping the transcript');
  } catch (error) {
    if (!options.signal?.aborted)
      console.warn('[LLM] Transcript correction failed, keeping the transcript:', error);
  }
  return text;
}
