import { setAudioModeAsync } from 'expo-audio';

import type { AudioMode } from './audioMode.types';

export const audioMode: AudioMode = {
  playback: () =>
    setAudioModeAsync({
      playsInSilentMode: true,
      allowsRecording: false,
      shouldPlayInBackground: true,
      interruptionMode: 'duckOthers',
      shouldRouteThroughEarpiece: false,
    }),
  recording: (on) => setAudioModeAsync({ playsInSilentMode: true, allowsRecording: on }),
};
