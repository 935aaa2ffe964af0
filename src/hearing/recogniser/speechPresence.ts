import { files } from '@/platform/files/files';
import { wavPcm16 } from '@/platform/sound/wav';

/** Milliseconds. */
const FRAME = 30;
const SPEECH = 120;
/** The quietest frames tell how loud the surroundings are. */
const QUIET_PART = 0.05;
const ABOVE_QUIET = 3;
const LEAST_LEVEL = 20;

/** Whether somebody speaks in it, or it is all silence, or one steady noise. */
export function pcmHasSpeech(samples: Int16Array, sampleRate = 16_000): boolean {
  const length = Math.max(1, Math.round((sampleRate * FRAME) / 1000));
  const levels = Array.from({ length: Math.floor(samples.length / length) }, (_, frame) => {
    let sum = 0;
    for (let i = frame * length; i < (frame + 1) * length; i++) sum += samples[i] ** 2;
    return Math.sqrt(sum / length);
  });
  if (!levels.length) return false;
  const quiet = [...levels].sort((a, b) => a - b)[Math.floor(levels.length * QUIET_PART)];
  const threshold = Math.max(LEAST_LEVEL, ABOVE_QUIET * quiet);
  return levels.filter((level) => level >= threshold).length * FRAME >= SPEECH;
}

/** What can't be read counts as speech: the model will tell. */
export async function wavFileHasSpeech(path: string): Promise<boolean> {
  try {
    const sound = wavPcm16(await files.readBytes(path));
    return !sound || pcmHasSpeech(sound.samples, sound.sampleRate);
  } catch {
    return true;
  }
}
