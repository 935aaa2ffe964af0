import { clock } from '../clock/clock';
import { files } from '../files/files';
import { fromFloats, pcm16ToWav } from '../sound/wav';

let last = 0;

export async function writeClip(wav: Uint8Array): Promise<string> {
  const path = `${files.cache}turnclip-${clock.now()}-${++last}.wav`;
  await files.write(path, wav);
  return path;
}

/** From 0 to 1, as loudness is felt: 60 decibels below the loudest is silence. */
function loudness(sum: number, count: number): number {
  const level = 1 + Math.log10(Math.max(1e-9, sum / count)) / 6;
  return Math.max(0, Math.min(1, level));
}

/** Gathers what a microphone delivers, and makes clips of it. */
export function pcmRecorder(rate: number, onLevel?: (level: number) => void) {
  let parts: Float32Array[] = [];
  let sum = 0;
  let count = 0;
  return {
    add(samples: Float32Array): void {
      parts.push(samples);
      if (!onLevel) return;
      for (const sample of samples) sum += sample * sample;
      count += samples.length;
      if (count < rate * 0.09) return;
      onLevel(loudness(sum, count));
      sum = 0;
      count = 0;
    },
    async clip(): Promise<string | null> {
      const taken = parts;
      parts = [];
      const samples = new Int16Array(taken.reduce((length, part) => length + part.length, 0));
      let at = 0;
      for (const part of taken) {
        samples.set(fromFloats(part), at);
        at += part.length;
      }
      return samples.length ? writeClip(pcm16ToWav(samples, rate)) : null;
    },
  };
}
