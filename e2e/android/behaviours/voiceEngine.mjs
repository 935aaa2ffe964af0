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
    if (type !== 'file') continue;
    fs.mkdirSync(dirname(join(to, name)), { recursive: true });
    fs.writeFileSync(join(to, name), data ?? '');
  }
  return { success: true, path: to };
}

/** `say` is told each text, and which speaker of which folder says it. */
export function createVoiceEngine({ emit, timers }, say) {
  const folders = new Map();
  const talking = new Map();
  const players = new Set();
  const wait = (seconds) => new Promise((done) => timers.setTimeout(done, seconds * 1000));
  function end(instanceId) {
    const requestId = talking.get(instanceId);
    if (talking.delete(instanceId)) emit('ttsStreamEnd', { instanceId, requestId });
  }
  return {
    extractArchive: async (archive, to) => unpack(archive, to),
    resolveModelPath: async ({ path }) => path,
    async initializeTts(instanceId, folder) {
      if (!fs.existsSync(join(folder, 'model.onnx'))) throw new Error('Failed to detect TTS model');
      folders.set(instanceId, basename(folder));
      return { success: true, detectedModels: [], sampleRate: RATE, numSpeakers: 1 };
    },
    getTtsSampleRate: async () => RATE,
    startTtsPcmPlayer: async (instanceId) => void players.add(instanceId),
    /** Takes sound only as it plays. */
    async writeTtsPcmChunk(instanceId, samples) {
      if (!players.has(instanceId)) throw new Error('PCM player not initialized');
      await wait(samples.length / RATE);
    },
    stopTtsPcmPlayer: async (instanceId) => void players.delete(instanceId),
    async generateTtsStream(instanceId, requestId, text, { sid, speed }) {
      if (talking.has(instanceId)) throw new Error('TTS streaming already in progress');
      talking.set(instanceId, requestId);
      say({ text, voice: `${folders.get(instanceId)} ${sid}`, rate: speed });
      const samples = Array(SECONDS * RATE).fill(0);
      emit('ttsStreamChunk', { instanceId, requestId, samples, sampleRate: RATE });
      timers.setTimeout(() => end(instanceId), 5);
    },
    cancelTtsStream: async (instanceId) => end(instanceId),
    unloadTts: async (instanceId) => void folders.delete(instanceId),
  };
}
