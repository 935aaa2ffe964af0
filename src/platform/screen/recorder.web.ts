import { files } from '../files/files';
import { randomUUID } from '../storage/uuid';
import type { ScreenRecorder } from './recorder.types';

const TYPES = ['video/mp4;codecs=avc1', 'video/mp4', 'video/webm'];
const BITS_PER_SECOND = 2_500_000;

let running: { recorder: MediaRecorder; parts: Blob[] } | null = null;

export const screenRecorder = {
  isThere: !!globalThis.navigator?.mediaDevices?.getDisplayMedia,
  async start(onEnd) {
    const wish = { video: { frameRate: 30 }, audio: false, preferCurrentTab: true };
    const stream = await navigator.mediaDevices.getDisplayMedia(wish).catch((error: Error) => {
      if (error.name === 'NotAllowedError') return null;
      throw error;
    });
    if (!stream) return false;
    const mimeType = TYPES.find((type) => MediaRecorder.isTypeSupported(type));
    const recorder = new MediaRecorder(stream, { mimeType, videoBitsPerSecond: BITS_PER_SECOND });
    const parts: Blob[] = [];
    recorder.ondataavailable = ({ data }) => void parts.push(data);
    // The browser has a button of its own that ends it.
    stream.getVideoTracks()[0]?.addEventListener('ended', onEnd);
    recorder.start(1000);
    running = { recorder, parts };
    return true;
  },
  async stop() {
    if (!running) return null;
    const { recorder, parts } = running;
    running = null;
    if (recorder.state !== 'inactive')
      await new Promise((done) => {
        recorder.onstop = done;
        recorder.stop();
      });
    recorder.stream.getTracks().forEach((track) => track.stop());
    const video = new Blob(parts);
    if (!video.size) return null;
    const path = `${files.cache}film-${randomUUID()}.mp4`;
    await files.makeDirectory(files.cache);
    await files.write(path, new Uint8Array(await video.arrayBuffer()));
    return path;
  },
} satisfies ScreenRecorder;
