// Films of the screen: how they are recorded, made smaller and put among the phone's videos.
import { randomUUID } from 'node:crypto';
import fs from 'node:fs';
import { join } from 'node:path';
import { granted } from './granted.mjs';

/** The app makes it smaller. */
const RECORDED_BYTES = 6 * 2 ** 20;
const SMALLER_BYTES = 2 ** 20;

export default function films({ storage, timers }) {
  function make(ending, bytes) {
    const path = join(storage.cache, `${randomUUID()}.${ending}`);
    fs.writeFileSync(path, new Uint8Array(bytes));
    return storage.addressOf(path);
  }
  function madeOf(address, ending, bytes) {
    fs.accessSync(storage.pathOf(address));
    return make(ending, bytes);
  }

  let state = 'idle';
  let film;
  const listeners = [];
  /** The recorder does later what it is told. */
  const goes = (next, reason) =>
    void timers.setTimeout(() => {
      state = next;
      if (reason === 'ended') film = { path: make('mp4', RECORDED_BYTES) };
      listeners.forEach((listener) => listener({ type: 'global', reason }));
    }, 5);
  const NitroScreenRecorder = {
    addScreenRecordingListener: (_, listener) => listeners.push(listener),
    async requestScreenRecordingConsent() {
      state = 'prepared';
      return true;
    },
    startGlobalRecording(withSound, isPrepared, fail) {
      if (state === 'prepared') goes('recording', 'began');
      else fail({ name: 'PreparedConsentNotAvailable', message: `The recorder is ${state}` });
    },
    async stopGlobalRecording() {
      if (state === 'recording') goes('idle', 'ended');
    },
    retrieveLastGlobalRecording: () => film,
  };
  const Compressor = {
    async compress(address, options, onProgress) {
      onProgress(0.5);
      return madeOf(address, 'mp4', SMALLER_BYTES);
    },
  };
  const ExpoVideoThumbnails = {
    getThumbnail: (address) => ({ uri: madeOf(address, 'jpg', 1000), width: 720, height: 1280 }),
  };
  const ExpoMediaLibraryNext = {
    requestPermissionsAsync: granted,
    __classes: { Album: { create: (name, [file]) => fs.accessSync(storage.pathOf(file)) } },
  };
  return {
    hybrid: { NitroScreenRecorder, Compressor },
    expo: { ExpoMediaLibraryNext, ExpoVideoThumbnails },
  };
}
