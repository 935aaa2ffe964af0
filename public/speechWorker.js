// Runs speech models beside the page, which goes on meanwhile. A request is { id, call, with }.
/* global importScripts, sherpa */
importScripts('/vendor/speech/sherpa.js');

const engine = {};
const ready = sherpa.Module(
  Object.assign(engine, {
    locateFile: () => '/vendor/speech/sherpa.wasm',
    print() {},
    printErr() {},
  }),
);

/** A file of the browser's private file system. */
async function read(path) {
  const names = path
    .replace(/^opfs:/, '')
    .split('/')
    .filter(Boolean);
  let folder = await navigator.storage.getDirectory();
  for (const name of names.slice(0, -1)) folder = await folder.getDirectoryHandle(name);
  const file = await (await folder.getFileHandle(names.at(-1))).getFile();
  return new Uint8Array(await file.arrayBuffer());
}

let last = 0;
const recognisers = new Map();
let voices = null;

const calls = {
  /** `files` go by the names that `config` has for them. */
  async createRecogniser({ config, files }) {
    const names = Object.keys(files);
    for (const name of names) engine.FS.writeFile(name, await read(files[name]));
    try {
      const recogniser = new sherpa.OfflineRecognizer({ modelConfig: config }, engine);
      if (!recogniser.handle) throw new Error('The model could not be loaded');
      recognisers.set(++last, recogniser);
      return last;
    } finally {
      // The engine keeps what it needs.
      names.forEach((name) => engine.FS.unlink(name));
    }
  },
  transcribe({ recogniser: id, samples }) {
    const recogniser = recognisers.get(id);
    const stream = recogniser.createStream();
    try {
      stream.acceptWaveform(16000, samples);
      recogniser.decode(stream);
      const { text, lang } = recogniser.getResult(stream);
      return { text, language: lang };
    } finally {
      stream.free();
    }
  },
  destroyRecogniser({ recogniser }) {
    recognisers.get(recogniser)?.free();
    recognisers.delete(recogniser);
  },
  /** Only one model of voices is in memory. It goes on reading its smaller files. */
  async createVoices({ config, files, once }) {
    for (const name of Object.keys(files)) {
      engine.FS.mkdirTree(name.slice(0, name.lastIndexOf('/')));
      engine.FS.writeFile(name, await read(files[name]));
    }
    voices = sherpa.createOfflineTts(engine, config);
    once.forEach((name) => engine.FS.unlink(name));
    if (!voices.handle) throw new Error('The voices could not be loaded');
    return voices.sampleRate;
  },
  say: (sentence) => voices.generate(sentence).samples,
  destroyVoices() {
    voices?.free();
    voices = null;
  },
};

self.onmessage = async ({ data: { id, call, with: options } }) => {
  try {
    await ready;
    postMessage({ id, result: await calls[call](options) });
  } catch (error) {
    // The engine throws bare numbers.
    postMessage({ id, error: error?.message ?? 'The speech engine refused this' });
  }
};
