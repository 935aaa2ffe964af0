import {
  requestScreenRecordingConsent,
  startGlobalRecording,
  stopGlobalRecording,
} from 'react-native-nitro-screen-recorder';

import type { ScreenRecorder } from './recorder.types';

/** The last pictures still have to reach the file. */
const SETTLED_MS = 1000;

const asUri = (path: string) => (path.startsWith('file:') ? path : `file://${path}`);

export const screenRecorder = {
  isThere: typeof startGlobalRecording === 'function',
  async start(onEnd) {
    if (!(await requestScreenRecordingConsent())) return false;
    startGlobalRecording({
      options: { enableMic: false, usePreparedConsent: true },
      onRecordingError(error) {
        console.warn('[recorder] The recording has ended:', error.message);
        onEnd();
      },
    });
    return true;
  },
  async stop() {
    const video = await stopGlobalRecording({ settledTimeMs: SETTLED_MS });
    return video?.path ? asUri(video.path) : null;
  },
} satisfies ScreenRecorder;
