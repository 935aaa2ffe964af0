// The engine that speaks with downloaded voices, and unpacks what belongs to them.
import fs from 'node:fs';
import { basename, dirname, join } from 'node:path';
import bzip from '@openpgp/seek-bzip';
import { parseTar } from 'nanotar';

const RATE = 24_000;
/** Every text sounds as long. */
const SECONDS = 0.2;

function unpack(archive, to) {
  for (const { name, type, data } of parseTar(bzip.decode(fs.readFileSync(archive)))) {
    // Entries for folders are skipped, as the line below makes whatever folders a file needs. A
    // file without data is written empty.
    if (type !== 'file') continue;
    fs.mkdirSync(dirname(join(to, name)), { recursive: true });
    fs.writeFileSync(join(to, name), data ?? '');
  }
  return { success: true, path: to };
}

/** `say` is told each text, and which speaker of which folder says it. */
export function createVoiceEngine({ emit, timers }, say) {
  const engines = new Map();
  // Its callers are async, so an id that was never initialised, or was unloaded, rejects their
  // promise.
  function known(instanceId) {
    if (!engines.has(instanceId)) throw new Error(`TTS instance not found: ${instanceId}`);
    return engines.get(instanceId);
  }
  return {
    extractArchive: async (archive, to) => unpack(archive, to),
    resolveModelPath: async ({ path }) => path,
    async initializeTts(instanceId, folder) {
      // Only the presence of the model file is checked; it is not read. The folder's last name
      // becomes the voice: with `sid` 3, `/voices/anna` speaks as "anna 3".
      if (!fs.existsSync(join(folder, 'model.onnx'))) throw new Error('Failed to detect TTS model');
      engines.set(instanceId, { voices: basename(folder), isTalking: false, hasPlayer: false });
      return { success: true };
    },
    getTtsSampleRate: async () => RATE,
    startTtsPcmPlayer: async (instanceId) => void (known(instanceId).hasPlayer = true),
    /** Takes sound only as it plays. */
    async writeTtsPcmChunk(instanceId, samples) {
      if (!known(instanceId).hasPlayer) throw new Error('PCM player not initialized');
      // Resolves after the time the samples would sound: 4800 at 24 000 a second take 200 ms. An
      // app that awaits each chunk is thus held to the pace of playing.
      await new Promise((done) => timers.setTimeout(done, (samples.length / RATE) * 1000));
    },
    stopTtsPcmPlayer: async (instanceId) => void (known(instanceId).hasPlayer = false),
    /** It ends so soon that nobody can cancel it. */
    async generateTtsStream(instanceId, requestId, text, { sid, speed }) {
      const engine = known(instanceId);
      if (engine.isTalking) throw new Error('TTS streaming already in progress');
      engine.isTalking = true;
      say({ text, voice: `${engine.voices} ${sid}`, rate: speed });
      // Silence: 0.2 s at 24 000 a second makes 4800 zeros. They go out in one chunk before this
      // method's promise resolves, so listeners must be there before the call.
      const samples = Array(SECONDS * RATE).fill(0);
      emit('ttsStreamChunk', { instanceId, requestId, samples, sampleRate: RATE });
      timers.setTimeout(() => {
        // Freed before the end is told, so that a listener can ask for the next text at once.
        engine.isTalking = false;
        emit('ttsStreamEnd', { instanceId, requestId });
      }, 5);
    },
    unloadTts: async (instanceId) => void engines.delete(instanceId),
  };
}
