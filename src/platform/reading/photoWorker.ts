/**
 * Reads photos beside the page of the browser form, which goes on meanwhile. tools/vendor.mjs makes
 * one file of this and of all that it needs.
 */
import * as ort from 'onnxruntime-web/wasm';
import type { OrtModule } from 'paddleocr';

import { LONGEST_SIDE, paddleReader, type PhotoPixels } from './paddleReader';

ort.env.wasm.wasmPaths = { wasm: '/vendor/onnx/ort-wasm-simd-threaded.wasm' };
// More than one need a page that is shut off from all others.
ort.env.wasm.numThreads = 1;

async function contentOf(path: string): Promise<Blob> {
  if (!path.startsWith('opfs:')) {
    const answer = await fetch(path);
    if (!answer.ok) throw new Error(`HTTP ${answer.status} for ${path}`);
    return answer.blob();
  }
  const names = path.slice('opfs:'.length).split('/').filter(Boolean);
  let folder = await navigator.storage.getDirectory();
  for (const name of names.slice(0, -1)) folder = await folder.getDirectoryHandle(name);
  return (await folder.getFileHandle(names.at(-1)!)).getFile();
}

async function pixelsOf(photo: string): Promise<PhotoPixels> {
  const picture = await createImageBitmap(await contentOf(photo));
  const { width, height } = picture;
  const scale = Math.min(1, LONGEST_SIDE / Math.max(width, height));
  const [across, down] = [width, height].map((side) => Math.max(1, Math.round(side * scale)));
  const canvas = new OffscreenCanvas(across, down).getContext('2d', { willReadFrequently: true })!;
  canvas.imageSmoothingQuality = 'high';
  canvas.drawImage(picture, 0, 0, across, down);
  picture.close();
  const { data } = canvas.getImageData(0, 0, across, down);
  return {
    width,
    height,
    pixels: { width: across, height: down, data: new Uint8Array(data.buffer) },
  };
}

/** How likely the small models for development think a space where one stands between two words. */
const SPACE = 0.05;

/** They hardly dare to write one. What reads answers [1, places, signs]: first none, last a space. */
function writeSpaces({ dims, data }: ort.Tensor): void {
  if (dims.length !== 3) return;
  const [, places, signs] = dims;
  for (let place = 0; place < places; place++) {
    const chances = (data as Float32Array).subarray(place * signs, (place + 1) * signs);
    const space = signs - 1;
    if (chances[space] > SPACE && chances[0] === Math.max(...chances)) chances[space] = 1;
  }
}

const runtime = {
  Tensor: ort.Tensor,
  InferenceSession: {
    async create(model: ArrayBuffer) {
      const session = await ort.InferenceSession.create(model);
      const { inputNames, outputNames } = session;
      return {
        inputNames,
        outputNames,
        release: () => session.release(),
        async run(given: ort.InferenceSession.FeedsType) {
          const found = await session.run(given);
          Object.values(found).forEach((tensor) => writeSpaces(tensor));
          return found;
        },
      };
    },
  },
} as unknown as OrtModule;

const reader = paddleReader({
  runtime: async () => runtime,
  readBytes: async (path) => new Uint8Array(await (await contentOf(path)).arrayBuffer()),
  pixels: pixelsOf,
});

const calls = {
  recognize: ({
    photo,
    models,
  }: {
    photo: string;
    models: Parameters<typeof reader.recognize>[1];
  }) => reader.recognize(photo, models),
  release: () => reader.release(),
};

self.onmessage = async ({ data: { id, call, with: options } }) => {
  try {
    postMessage({ id, result: await calls[call as keyof typeof calls](options) });
  } catch (error) {
    postMessage({ id, error: (error as Error)?.message ?? String(error) });
  }
};
