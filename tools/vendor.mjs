// Files that the browser form loads by address, copied from their packages to public/vendor.
import { cpSync, mkdirSync, statSync } from 'node:fs';
import { basename, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { writeSpeechEngine } from './lib/speechEngineFiles.mjs';

const root = fileURLToPath(new URL('..', import.meta.url));

const FILES = {
  '.': ['maplibre-gl/dist/maplibre-gl-worker.mjs', 'maplibre-gl/dist/maplibre-gl.css'],
  onnx: [
    'onnxruntime-web/dist/ort.wasm.min.js',
    'onnxruntime-web/dist/ort-wasm-simd-threaded.mjs',
    'onnxruntime-web/dist/ort-wasm-simd-threaded.wasm',
  ],
};

const sizeOf = (file) => statSync(file, { throwIfNoEntry: false })?.size;

export function copyVendorFiles() {
  for (const [folder, files] of Object.entries(FILES)) {
    const to = join(root, 'public/vendor', folder);
    mkdirSync(to, { recursive: true });
    for (const file of files) {
      const from = join(root, 'node_modules', file);
      const copy = join(to, basename(file));
      if (sizeOf(copy) !== sizeOf(from)) cpSync(from, copy);
    }
  }
  writeSpeechEngine(join(root, 'node_modules'), join(root, 'public/vendor/speech'));
}

if (process.argv[1] === fileURLToPath(import.meta.url)) copyVendorFiles();
