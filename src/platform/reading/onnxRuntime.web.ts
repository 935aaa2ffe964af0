import type { OrtModule } from 'paddleocr';

type Runtime = OrtModule & { env: { wasm: { wasmPaths: string; numThreads: number } } };

let loading: Promise<Runtime> | null = null;

/** By a script tag: Metro can't bundle it. */
const loadScript = () =>
  new Promise<Runtime>((done, fail) => {
    const script = document.createElement('script');
    script.src = '/vendor/onnx/ort.wasm.min.js';
    script.onload = () => {
      const { ort } = globalThis as unknown as { ort: Runtime };
      ort.env.wasm.wasmPaths = '/vendor/onnx/';
      // More than one need a page that is shut off from all others.
      ort.env.wasm.numThreads = 1;
      done(ort);
    };
    script.onerror = () => {
      script.remove();
      loading = null;
      fail(new Error('The photo reader did not load'));
    };
    document.head.append(script);
  });

export const onnxRuntime = {
  isAvailable: (): boolean => typeof WebAssembly === 'object',
  load: (): Promise<OrtModule> => (loading ??= loadScript()),
};
