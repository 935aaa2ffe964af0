import type { AudioMode } from './audioMode.types';

/** For tests: every change, in order. */
export const audioModes: ('playback' | 'recording' | 'no recording')[] = [];

export const audioMode: AudioMode = {
  playback: async () => void audioModes.push('playback'),
  recording: async (on) => void audioModes.push(on ? 'recording' : 'no recording'),
};
