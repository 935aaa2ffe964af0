export interface Pcm {
  samples: Int16Array<ArrayBuffer>;
  sampleRate: number;
}

const HEADER = 44;
export const WAV_HEADER_BYTES = HEADER;

const mark = (view: DataView, at: number) =>
  String.fromCharCode(...[0, 1, 2, 3].map((i) => view.getUint8(at + i)));

/** A WAV file of one channel. */
export function pcm16ToWav(samples: Int16Array, sampleRate = 16_000): Uint8Array<ArrayBuffer> {
  const size = samples.length * 2;
  const view = new DataView(new ArrayBuffer(HEADER + size));
  const put = (at: number, text: string) =>
    [...text].forEach((sign, i) => view.setUint8(at + i, sign.charCodeAt(0)));
  put(0, 'RIFF');
  view.setUint32(4, 36 + size, true);
  put(8, 'WAVEfmt ');
  view.setUint32(16, 16, true);
  view.setUint16(20, 1, true); // Plain samples.
  view.setUint16(22, 1, true);
  view.setUint32(24, sampleRate, true);
  view.setUint32(28, sampleRate * 2, true);
  view.setUint16(32, 2, true);
  view.setUint16(34, 16, true);
  put(36, 'data');
  view.setUint32(40, size, true);
  samples.forEach((sample, i) => view.setInt16(HEADER + i * 2, sample, true));
  return new Uint8Array(view.buffer);
}

/** The samples of a WAV file; null unless they are plain ones of 16 bits. */
export function wavPcm16(file: Uint8Array): Pcm | null {
  const view = new DataView(file.buffer, file.byteOffset, file.byteLength);
  const { byteLength } = view;
  if (byteLength < 20 || mark(view, 0) !== 'RIFF' || mark(view, 8) !== 'WAVE') return null;
  let format = { code: 0, rate: 0, bits: 0 };
  for (let at = 12; at + 8 <= byteLength;) {
    const name = mark(view, at);
    const size = view.getUint32(at + 4, true);
    const body = at + 8;
    if (name === 'data') {
      if (format.code !== 1 || format.bits !== 16 || !format.rate) return null;
      const samples = new Int16Array(Math.floor(Math.min(size, byteLength - body) / 2));
      for (let i = 0; i < samples.length; i++) samples[i] = view.getInt16(body + i * 2, true);
      return { samples, sampleRate: format.rate };
    }
    if (name === 'fmt ' && body + 16 <= byteLength)
      format = {
        code: view.getUint16(body, true),
        rate: view.getUint32(body + 4, true),
        bits: view.getUint16(body + 14, true),
      };
    at = body + size + (size % 2);
  }
  return null;
}

/** Samples between -1 and 1, as microphones and speech models have them. */
export const fromFloats = (floats: Float32Array): Int16Array<ArrayBuffer> =>
  Int16Array.from(floats, (value) => Math.round(Math.max(-1, Math.min(1, value)) * 32_767));
export const toFloats = (samples: Int16Array): Float32Array<ArrayBuffer> =>
  Float32Array.from(samples, (value) => value / 32_768);
