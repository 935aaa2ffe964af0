import { clock } from '@/platform/clock/clock';
import { inTurn, isLlmReady, loadActiveModel, TAG } from './loadedModel';
import { markTurns, type Prompt } from './prompts';

export interface LlmGenerateOptions {
  maxTokens?: number;
  temperature?: number;
  topK?: number;
  /** The answer is JSON that obeys it. */
  jsonSchema?: object;
  /** Hears the answer piece by piece. */
  onPartialResult?: (text: string) => void;
  /** Ends the request wherever it stands. */
  signal?: AbortSignal;
}

/** There is no model on this phone that could answer. */
export class AssistantModelRequiredError extends Error {
  override name = 'AssistantModelRequiredError';
  constructor(message = 'On-device assistant model required for offline translation') {
    super(message);
  }
}

/** Whoever asked wants no answer any more. What there was of it doesn't count. */
class GenerationStoppedError extends Error {
  override name = 'GenerationStoppedError';
  constructor() {
    super('Generation stopped');
  }
}

/** Loads the active model ahead of the first request. False when there is none that loads. */
export const initializeLlm = async (): Promise<boolean> =>
  isLlmReady() || (await inTurn(loadActiveModel)) !== null;

async function complete(prompt: Prompt, options: LlmGenerateOptions): Promise<string> {
  const { maxTokens = 256, temperature = 0.7, topK = 40, jsonSchema, signal } = options;
  const check = () => {
    if (signal?.aborted) throw new GenerationStoppedError();
  };
  check();
  const active = await loadActiveModel();
  check();
  if (!active) throw new AssistantModelRequiredError();
  const { name, model } = active;

  const stop = () =>
    model.stop().catch((error) => console.warn(`${TAG} Stopping a request failed:`, error));
  const begun = clock.running();
  let isRunning = true;
  let told = '';
  const tell = (text: string) => {
    told += text;
    if (text) options.onPartialResult?.(text);
  };
  signal?.addEventListener('abort', stop);
  try {
    const answer = await model.complete({
      prompt: markTurns(prompt, name),
      maxTokens,
      temperature,
      topK,
      schema: jsonSchema,
      onToken(text) {
        // The last pieces can come after the end, when a stop would hit the next request.
        if (!isRunning) return;
        // An engine that was only just beginning may have missed the first call.
        if (signal?.aborted) void stop();
        else tell(text);
      },
    });
    check();
    if (answer.startsWith(told)) tell(answer.slice(told.length));
    console.log(`${TAG} Request completed in ${clock.running() - begun} ms`);
    return answer;
  } finally {
    isRunning = false;
    signal?.removeEventListener('abort', stop);
  }
}

/** The active model's answer. Requests are answered one after another, in the order they were made. */
export const generateResponse = (
  prompt: Prompt,
  options: LlmGenerateOptions = {},
): Promise<string> => inTurn(() => complete(prompt, options));
