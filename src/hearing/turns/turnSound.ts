import { folder } from '@/core/tools/folder';
import { files } from '@/platform/files/files';
import { speechEngine } from '@/platform/hearing/speechEngine';
import { pcm16ToWav, wavPcm16, type Pcm } from '@/platform/sound/wav';

const TURN_SAMPLE_RATE = 16_000;
const MAX_TURN_SECONDS = 60;

/** In between two samples the line is straight. */
export function resampleTo16k({ samples, sampleRate }: Pcm): Int16Array {
  if (sampleRate === TURN_SAMPLE_RATE || !samples.length) return samples;
  const ratio = sampleRate / TURN_SAMPLE_RATE;
  return Int16Array.from({ length: Math.floor(samples.length / ratio) }, (_, i) => {
    const at = Math.floor(i * ratio);
    const next = samples[Math.min(at + 1, samples.length - 1)];
    return Math.round(samples[at] + (next - samples[at]) * (i * ratio - at));
  });
}

async function read(file: string): Promise<Int16Array> {
  const plain = /\.wav$/i.test(file) ? wavPcm16(await files.readBytes(file)) : null;
  if (plain) return resampleTo16k(plain);
  const converted = `${file.replace(/\.[^./]*$/, '')}.turn16k.wav`;
  try {
    await speechEngine.convertToWav(file, converted);
    const sound = wavPcm16(await files.readBytes(converted));
    return sound ? resampleTo16k(sound) : new Int16Array();
  } finally {
    await files.remove(converted).catch(() => undefined);
  }
}

/** A turn's recordings as one file. Null when there is nothing, or more than a minute. */
export async function joinToWav16k(
  recordings: readonly string[],
): Promise<{ path: string; seconds: number } | null> {
  const parts: Int16Array[] = [];
  let length = 0;
  for (const file of recordings) {
    const samples = await read(file).catch((error) => {
      console.warn('[turnAudio] could not read a recording:', error);
      return new Int16Array();
    });
    parts.push(samples);
    length += samples.length;
    if (length > MAX_TURN_SECONDS * TURN_SAMPLE_RATE) return null;
  }
  if (!length) return null;
  const joined = new Int16Array(length);
  let at = 0;
  for (const part of parts) {
    joined.set(part, at);
    at += part.length;
  }
  const path = `${folder('cache')}/turn-${Date.now()}.wav`;
  await files.write(path, pcm16ToWav(joined));
  return { path, seconds: length / TURN_SAMPLE_RATE };
}
