import type { RecogniserOptions } from './speechEngine.types';

/** Settings of the engine's WebAssembly build. */
type EngineConfig = Record<string, unknown>;

/** How long a silence whisper is given after the last word; it would cut that off otherwise. */
export const WHISPER_TAIL = 300;

function find(names: string[], kind: string, int8: boolean): string {
  const models = names.filter((name) => name.includes(kind) && name.endsWith('.onnx'));
  const found = models.find((name) => name.includes('.int8.') === int8) ?? models[0];
  if (!found) throw new Error(`No ${kind} among the model's files`);
  return found;
}

/** What the engine needs of a model's folder: `path` says where it finds a file. */
export function speechModelConfig(
  names: string[],
  { type, language, int8 = false }: RecogniserOptions,
  path: (name: string) => string,
): EngineConfig {
  const tokens = names.find((name) => name.endsWith('tokens.txt'));
  if (!tokens) throw new Error("No tokens.txt among the model's files");
  const model = (kind: string) => path(find(names, kind, int8));
  const own = {
    sense_voice: () => ({
      senseVoice: { model: model('model'), language, useInverseTextNormalization: 1 },
    }),
    whisper: () => ({
      whisper: {
        encoder: model('encoder'),
        decoder: model('decoder'),
        language,
        task: 'transcribe',
        tailPaddings: WHISPER_TAIL,
      },
    }),
    omnilingual: () => ({ omnilingual: { model: model('model') } }),
  }[type]();
  return { ...own, tokens: path(tokens), numThreads: 1, debug: 0 };
}
