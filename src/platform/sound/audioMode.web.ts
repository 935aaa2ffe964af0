import type { AudioMode } from './audioMode.types';

/** A page has no say in this. */
export const audioMode: AudioMode = { playback: async () => {}, recording: async () => {} };
