import { latest } from '@/core/tools/latest';
import { modelInMemory } from '@/models/modelInMemory';
import { clock } from '@/platform/clock/clock';
import { voiceEngine } from '@/platform/speaking/voiceEngine';
import type { LoadedVoices } from '@/platform/speaking/voiceEngine.types';
import { playSpeech, type PlayingSpeech } from './playSpeech';
import type { VoiceVersion } from './voiceCatalog';
import { versionFolder } from './voiceFiles';

const TAG = '[VoiceGroupManager]';

export interface NeuralSpeaker {
  version: VoiceVersion;
  speaker: number;
}

const requests = latest();
let playing: PlayingSpeech | null = null;

const memory = modelInMemory<LoadedVoices>({
  tag: TAG,
  async release(voices) {
    await playing?.stop();
    await voices.destroy();
  },
  // A guide speaks on while another app is in front.
  isInUse: () => !!playing,
});

const load = (version: VoiceVersion, isWanted: () => boolean) =>
  memory.inTurn(async () => {
    // Somebody else may speak by now.
    if (memory.key() !== version && !isWanted()) return null;
    return memory.load(version, async () => {
      const begun = clock.running();
      const voices = await voiceEngine.load(versionFolder(version));
      console.log(`${TAG} ${version} ready in ${clock.running() - begun} ms`);
      return voices;
    });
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
  play = playSpeech,
): Promise<void> {
  const isCurrent = requests.begin();
  await playing?.stop();
  const voices = await load(version, isCurrent);
  if (!voices || !isCurrent()) return;
  const speech = play(voices, text, {
    speaker,
    speed: Math.min(2, Math.max(0.5, rate)),
  });
  playing = speech;
  try {
    await speech.done;
  } finally {
    if (playing === speech) playing = null;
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

export const unloadVoices = memory.unload;
