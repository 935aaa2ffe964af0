import { latest } from '@/core/tools/latest';
import { series } from '@/core/tools/series';
import { appState } from '@/platform/app/appState';
import { clock } from '@/platform/clock/clock';
import { voiceEngine } from '@/platform/speaking/voiceEngine';
import type { LoadedVoices } from '@/platform/speaking/voiceEngine.types';
import { playSpeech, type PlayingSpeech } from './playSpeech';
import type { VoiceVersion } from './voiceCatalog';
import { versionFolder } from './voicePackFiles';

const TAG = '[VoiceGroupManager]';

export interface NeuralSpeaker {
  version: VoiceVersion;
  speaker: number;
}

/** Loading and unloading: one at a time, so that no two models are in memory. */
const inTurn = series();
let loaded: { version: VoiceVersion; voices: LoadedVoices } | null = null;

const requests = latest();
let playing: PlayingSpeech | null = null;

async function release(): Promise<void> {
  const old = loaded;
  loaded = null;
  await playing?.stop();
  await old?.voices.destroy().catch((error) => console.warn(`${TAG} Error unloading:`, error));
}

const load = (version: VoiceVersion, isWanted: () => boolean) =>
  inTurn(async () => {
    if (loaded?.version === version) return loaded.voices;
    // Somebody else may speak by now.
    if (!isWanted()) return null;
    await release();
    const begun = clock.running();
    const voices = await voiceEngine.load(versionFolder(version));
    loaded = { version, voices };
    console.log(`${TAG} ${version} ready in ${clock.running() - begun} ms`);
    return voices;
  });

/** Stops also what is still being loaded for. */
export async function stopAudio(): Promise<void> {
  requests.cancel();
  await playing?.stop();
}

/** Ends when the last sound was heard, or with a stop. Fails when there is nothing to hear. */
export async function speakNeural(
  text: string,
  { version, speaker }: NeuralSpeaker,
  rate = 1,
): Promise<void> {
  const isCurrent = requests.begin();
  await playing?.stop();
  const voices = await load(version, isCurrent);
  if (!voices || !isCurrent()) return;
  const speech = playSpeech(voices, text, {
    speaker,
    speed: Math.min(2, Math.max(0.5, rate)),
  });
  playing = speech;
  try {
    await speech.done;
  } finally {
    if (playing === speech) playing = null;
    leaveMemory();
  }
}

/** Loads ahead of the first words. */
export const preloadVoices = (version: VoiceVersion = 'v1.1'): Promise<boolean> =>
  load(version, () => true).then(
    () => true,
    (error) => {
      console.warn(`${TAG} Failed to load ${version}:`, error);
      return false;
    },
  );

/** Ends when the memory is free. */
export const unloadVoices = (): Promise<void> => inTurn(release);

/** Android asks an app for its memory when another one comes to the front. A guide speaks on there. */
let isInFront = true;
const leaveMemory = () => void (isInFront || playing || unloadVoices());
appState.onChange((active) => {
  isInFront = active;
  leaveMemory();
});
