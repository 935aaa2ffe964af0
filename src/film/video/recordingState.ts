import { createStateStore } from '@/core/tools/createStateStore';

interface Recording {
  isRecording: boolean;
  /** Being asked for, or being ended. */
  isBusy: boolean;
}

export const NOT_RECORDING: Recording = { isRecording: false, isBusy: false };

/** Only one film is recorded at a time: the phone has one screen. */
export const recordingState = createStateStore(NOT_RECORDING, { name: 'FilmRecorder' });
