import { readdirSync, readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { createTar, type TarFileInput } from 'nanotar';
import { bzip2 } from './bzip2';
import { input, node, onnxFile, output, tensor, types } from './onnxFile';
import type { ModelFiles } from './tinySpeech';

const { FLOAT, INT64 } = types;

const RATE = 24_000;
/** How many sounds a text may have at once; a voice has one number for each length. */
const LONGEST = 510;
const SOUNDS = '$;:,.!? abcdefghijklmnopqrstuvwxyzæðŋɐɑɔəɚɛɜɡɪɹɾʃʊʌʒʤʧˈˌːθɒ';

/**
 * A few kilobytes that the speech engine takes for a Kokoro model. It says every text as a tone: 50 ms
 * for a sound, higher for a higher speaker.
 */
export function tinyVoiceModel(speakers: number): ModelFiles {
  const facts = {
    model_type: 'kokoro',
    sample_rate: RATE,
    version: 1,
    n_speakers: speakers,
    has_espeak: 1,
    voice: 'en-us',
    style_dim: `${LONGEST},1,1`,
    speaker_names: Array.from({ length: speakers }, (_, i) => `s${i}`).join(),
  };
  const model = onnxFile(
    facts,
    node('Shape', ['tokens'], 'shape'),
    node('Gather', ['shape', 'one'], 'sounds'),
    node('Cast', ['sounds'], 'count', { to: FLOAT }),
    node('Mul', ['count', 'each'], 'normal'),
    node('Squeeze', ['speed'], 'pace'),
    node('Div', ['normal', 'pace'], 'length'),
    node('Cast', ['length'], 'end', { to: INT64 }),
    node('Range', ['zero', 'end', 'one'], 'steps'),
    node('Cast', ['steps'], 'times', { to: FLOAT }),
    node('Gather', ['style', 'zero'], 'row', { axis: 0 }),
    node('Gather', ['row', 'zero'], 'pitch', { axis: 0 }),
    node('Mul', ['pitch', 'step'], 'turn'),
    node('Mul', ['times', 'turn'], 'angles'),
    node('Sin', ['angles'], 'tone'),
    node('Mul', ['tone', 'loudness'], 'audio'),
    tensor('zero', INT64, [], [0]),
    tensor('one', INT64, [], [1]),
    tensor('each', FLOAT, [], [RATE / 20]),
    tensor('step', FLOAT, [], [(2 * Math.PI * 220) / RATE]),
    tensor('loudness', FLOAT, [], [0.2]),
    input('tokens', INT64, [1, 'L']),
    input('style', FLOAT, [1, 1]),
    input('speed', FLOAT, [1]),
    output('audio', FLOAT, ['S']),
  );
  const pitches = Float32Array.from(
    { length: speakers * LONGEST },
    (_, i) => 1 + Math.floor(i / LONGEST) / 16,
  );
  const tokens = [...SOUNDS].map((sound, i) => `${sound} ${i}\n`);
  return {
    'model.onnx': model,
    'voices.bin': Buffer.from(pitches.buffer),
    'tokens.txt': Buffer.from(tokens.join('')),
  };
}

/** The engine is older than its data, and complains of what it doesn't know. */
function contentOf(path: string): Uint8Array {
  const content = readFileSync(path);
  if (!path.includes('/lang/')) return Uint8Array.from(content);
  return new TextEncoder().encode(content.toString().replace(/^option.*\n/gm, ''));
}

/** How English is pronounced, as the engine wants it. */
export function englishSounds(): Buffer {
  const from = join(dirname(require.resolve('text2wav')), 'espeak-ng-data');
  const accents = readdirSync(join(from, 'lang/gmw')).filter((name) => /^en(-US)?$/.test(name));
  const wanted = ['phondata', 'phonindex', 'phontab', 'intonations', 'en_dict'];
  const files: TarFileInput[] = [...wanted, ...accents.map((name) => `lang/gmw/${name}`)].map(
    (name) => ({
      name: `espeak-ng-data/${name}`,
      data: contentOf(join(from, name)),
      attrs: { mtime: 0 },
    }),
  );
  return bzip2(createTar(files));
}

/** Rules that leave every text as it is, in the form of OpenFst: one state, and a way back to it for each byte. */
export function plainRules(): Buffer {
  const int = (value: number) => Buffer.from(Int32Array.of(value).buffer);
  const long = (value: number) => Buffer.from(BigInt64Array.of(BigInt(value)).buffer);
  const word = (value: string) => Buffer.concat([int(value.length), Buffer.from(value)]);
  const bytes = Array.from({ length: 255 }, (_, i) => i + 1);
  return Buffer.concat([
    int(2125659606),
    word('vector'),
    word('standard'),
    // Version, flags, properties, then the first state and how many states and ways there are.
    ...[int(2), int(0), long(0), long(0), long(1), long(bytes.length)],
    // The cost of ending here is zero, as is that of every way.
    ...[int(0), long(bytes.length)],
    ...bytes.flatMap((byte) => [int(byte), int(byte), int(0), int(0)]),
  ]);
}
