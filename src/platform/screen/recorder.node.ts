import { files } from '../files/files';
import { randomUUID } from '../storage/uuid';
import type { ScreenRecorder } from './recorder.types';

/** For tests: how many recordings have begun and ended, and what ends one from outside. */
export const filming = { started: 0, stopped: 0, end: () => {} };

export const screenRecorder = {
  isThere: true,
  async start(onEnd) {
    filming.started++;
    filming.end = onEnd;
    return true;
  },
  async stop() {
    filming.stopped++;
    const path = `${files.cache}${randomUUID()}.mp4`;
    await files.write(path, `film ${filming.stopped}`);
    return path;
  },
} satisfies ScreenRecorder;
