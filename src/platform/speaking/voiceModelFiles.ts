/** Rules by which Chinese dates and numbers are read aloud. */
export const VOICE_RULES = ['date-zh.fst', 'phone-zh.fst', 'number-zh.fst'];

/** Settings of the engine's WebAssembly build: `path` says where it finds a file of the model. */
export const voiceModelConfig = (path: (name: string) => string): Record<string, unknown> => ({
  offlineTtsModelConfig: {
    offlineTtsKokoroModelConfig: {
      model: path('model.onnx'),
      voices: path('voices.bin'),
      tokens: path('tokens.txt'),
      dataDir: path('espeak-ng-data'),
      lexicon: path('lexicon.txt'),
      lengthScale: 1,
    },
    numThreads: 1,
    debug: 0,
    provider: 'cpu',
  },
  ruleFsts: VOICE_RULES.map(path).join(),
  maxNumSentences: 1,
});

/** That build makes a whole text at once: given one sentence at a time, it is heard sooner. */
export const sentencesOf = (text: string): string[] =>
  text.split(/(?<=[.!?…؟]\s|[。！？\n])/).filter((sentence) => sentence.trim());
