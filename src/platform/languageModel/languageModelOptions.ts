import type { CompletionRequest } from './languageModel.types';

/** What ends a turn, in the words of all models that the engine may load. */
const END_MARKS = [
  ...['</s>', '<|end|>', '<|eot_id|>', '<|end_of_text|>', '<|im_end|>', '<|EOT|>'],
  ...['<|END_OF_TURN_TOKEN|>', '<|end_of_turn|>', '<|endoftext|>', '<end_of_turn>', '<eos>'],
  ...['<turn|>', '<|turn>'],
];

/** As llama.cpp takes them, on the phone and in tests. */
export const loadOptions = (path: string) => ({
  model: decodeURIComponent(path.replace(/^file:\/\//, '')),
  use_mlock: false,
  n_ctx: 2048,
  n_parallel: 1,
  kv_unified: true,
  n_gpu_layers: 99,
  n_threads: 4,
});

export const completionOptions = (request: CompletionRequest) => ({
  prompt: request.prompt,
  n_predict: request.maxTokens,
  temperature: request.temperature,
  top_k: request.topK,
  stop: END_MARKS,
  ...(request.schema && {
    response_format: {
      type: 'json_schema' as const,
      json_schema: { strict: true, schema: request.schema },
    },
  }),
});
