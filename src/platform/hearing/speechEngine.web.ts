import { wordsIn } from './browserVoice';
import { files } from '../files/files';
import type { SpeechEngine } from './speechEngine.types';
import { speechModelConfig } from './speechModelFiles';
import { askSpeechWorker as ask } from '../browser/speechWorker';
import { fromFloats, pcm16ToWav, toFloats, wavPcm16 } from '../sound/wav';

const RATE = 16_000;

/** Any sound that the browser can play, at the engine's rate. */
async function samplesOf(sound: Uint8Array<ArrayBuffer>): Promise<Float32Array<ArrayBuffer>> {
  const plain = wavPcm16(sound);
  if (plain?.sampleRate === RATE) return toFloats(plain.samples);
  const context = new OfflineAudioContext(1, 1, RATE);
  return (await context.decodeAudioData(sound.slice().buffer)).getChannelData(0);
}

export const speechEngine: SpeechEngine = {
  isAvailable: () => typeof WebAssembly === 'object' && !!navigator.storage?.getDirectory,
  takesGraphs: false,
  assetModels: async () => [],
  async recogniser({ path }, options) {
    const names = await files.list(path);
    const config = speechModelConfig(names, options, (name) => `/${name}`);
    const recogniser = await ask<number>('createRecogniser', {
      config,
      files: Object.fromEntries(names.map((name) => [`/${name}`, `${path}/${name}`])),
    });
    return {
      async transcribe(wav) {
        const sound = await files.readBytes(wav);
        const heard = await ask<{ text: string; language: string }>('transcribe', {
          recogniser,
          samples: await samplesOf(sound),
        });
        // Words that `phone.hear` has spoken are no sound that a model could understand.
        return { ...heard, text: wordsIn(sound) ?? heard.text };
      },
      destroy: () => ask('destroyRecogniser', { recogniser }),
    };
  },
  enhancer: async () => null,
  async convertToWav(from, to) {
    await files.write(to, pcm16ToWav(fromFloats(await samplesOf(await files.readBytes(from)))));
  },
};
