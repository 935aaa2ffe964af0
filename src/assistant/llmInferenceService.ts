import { series } from '@/core/tools/series';
import { clock } from '@/platform/clock/clock';
import { inTurn, isLlmReady, loadActiveModel, TAG } from './loadedModel';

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
  /** Of the batch to which the request belongs. */
  executor?: LlmExecutor;
}

export interface LlmExecutor {
  generate(prompt: string, options?: LlmGenerateOptions): Promise<string>;
}

/** There is no model on this phone that could answer. */
export class AssistantModelRequiredError extends Error {
  override name = 'AssistantModelRequiredError';
  constructor(message = 'On-device assistant model required for offline translation') {
    super(message);
  }
}

/** Somebody stopped the answer. What there was of it doesn't count. */
export class GenerationStoppedError extends Error {
  override name = 'GenerationStoppedError';
  constructor() {
    super('Generation stopped');
  }
}

interface Turn {
  isBatch: boolean;
  isStopped: boolean;
  /** Ends the request that runs. */
  stop?: () => Promise<void>;
}

let turn: Turn | null = null;

/** Loads the active model ahead of the first request. False when there is none that loads. */
export async function initializeLlm(): Promise<boolean> {
  // A batch would wait for its own end. Its requests load what they need.
  if (isLlmReady() || turn?.isBatch) return true;
  return (await inTurn(loadActiveModel)) !== null;
}

async function complete(mine: Turn, prompt: string, options: LlmGenerateOptions): Promise<string> {
  const { maxTokens = 256, temperature = 0.7, topK = 40, jsonSchema, signal } = options;
  const isStopped = () => mine.isStopped || !!signal?.aborted;
  const check = () => {
    if (isStopped()) throw new GenerationStoppedError();
  };
  check();
  const model = await loadActiveModel();
  check();
  if (!model) throw new AssistantModelRequiredError();

  const stop = () =>
    model.stop().catch((error) => console.warn(`${TAG} Stopping a request failed:`, error));
  const begun = clock.running();
  let told = '';
  const tell = (text: string) => {
    told += text;
    if (text) options.onPartialResult?.(text);
  };
  mine.stop = stop;
  signal?.addEventListener('abort', stop);
  try {
    const answer = await model.complete({
      prompt,
      maxTokens,
      temperature,
      topK,
      schema: jsonSchema,
      onToken(text) {
        // The last pieces can come after the end, when a stop would hit the next request.
        if (mine.stop !== stop) return;
        // An engine that was only just beginning may have missed the first call.
        if (isStopped()) void stop();
        else tell(text);
      },
    });
    check();
    if (answer.startsWith(told)) tell(answer.slice(told.length));
    console.log(`${TAG} Request completed in ${clock.running() - begun} ms`);
    return answer;
  } finally {
    mine.stop = undefined;
    signal?.removeEventListener('abort', stop);
  }
}

const takeTurn = <T>(isBatch: boolean, work: (mine: Turn) => Promise<T>): Promise<T> =>
  inTurn(async () => {
    const mine: Turn = { isBatch, isStopped: false };
    turn = mine;
    try {
      return await work(mine);
    } finally {
      turn = null;
    }
  });

/** The model's answer to a prompt with marked turns, as `wrapUserTurn` makes it. */
export function generateResponse(
  prompt: string,
  options: LlmGenerateOptions = {},
): Promise<string> {
  const { executor, ...own } = options;
  if (executor) return executor.generate(prompt, own);
  return takeTurn(false, (mine) => complete(mine, prompt, own));
}

/**
 * Runs requests that belong together, with no others between them. `work` hands the executor to each
 * of them: a request without it would wait for the end of the batch.
 */
export const generateTogether = <T>(work: (executor: LlmExecutor) => Promise<T>): Promise<T> =>
  takeTurn(true, (mine) => {
    const next = series();
    return work({
      generate: (prompt, options = {}) => next(() => complete(mine, prompt, options)),
    });
  });

/** Stops the request that runs, or all of the batch that does. Those that wait behind it go on. */
export async function stopGeneration(): Promise<void> {
  if (!turn) return;
  turn.isStopped = true;
  await turn.stop?.();
}
