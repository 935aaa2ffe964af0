// Films of the screen: how they are recorded, made smaller and put among the phone's videos.
import fs from 'node:fs';
import { granted } from './granted.mjs';

/** The app makes it smaller. */
const RECORDED_BYTES = 6 * 2 ** 20;
const SMALLER_BYTES = 2 ** 20;

export default function films({ front, storage, timers }) {
  // Each call makes a new file of zeros, in which only the size is meaningful.
  const filmOf = (bytes) => storage.make('.mp4', new Uint8Array(bytes));
  // Throws when there is no file at the address.
  const check = (address) => fs.accessSync(storage.pathOf(address));

  // Goes from 'idle' to 'prepared' by consent, to 'recording' by a start, and back to 'idle' by a
  // stop. So each recording needs a new consent.
  let state = 'idle';
  let film;
  const listeners = [];
  /** The recorder does later what it is told. */
  const goes = (next, reason) =>
    void timers.setTimeout(() => {
      // The state and the film are set before the listeners hear of it, so a listener told 'ended'
      // can fetch the film at once.
      state = next;
      if (reason === 'ended') film = { path: filmOf(RECORDED_BYTES) };
      listeners.forEach((listener) => listener({ type: 'global', reason }));
    }, 5);
  const NitroScreenRecorder = {
    // Answers the new number of listeners, 1 for the first.
    addScreenRecordingListener: (_, listener) => listeners.push(listener),
    async requestScreenRecordingConsent() {
      state = 'prepared';
      return front.behind(true);
    },
    startGlobalRecording(withSound, isPrepared, fail) {
      if (state === 'prepared') goes('recording', 'began');
      else fail({ name: 'PreparedConsentNotAvailable', message: `The recorder is ${state}` });
    },
    async stopGlobalRecording() {
      // The state turns to 'recording' only 5 ms after the start; in any other state a stop does
      // nothing.
      if (state === 'recording') goes('idle', 'ended');
    },
    retrieveLastGlobalRecording: () => film,
  };
  const Compressor = {
    // Reports progress once, at half, and answers a new file. The original stays where it is.
    async compress(address, options, onProgress) {
      check(address);
      onProgress(0.5);
      return filmOf(SMALLER_BYTES);
    },
  };
  const ExpoVideoThumbnails = {
    getThumbnail(address) {
      check(address);
      return { uri: storage.make('.jpg', new Uint8Array(1000), 'VideoThumbnails') };
    },
  };
  const ExpoMediaLibraryNext = {
    requestPermissionsAsync: granted,
    __classes: { Album: { create: (name, addresses) => addresses.forEach(check) } },
  };
  return {
    hybrid: { NitroScreenRecorder, Compressor },
    expo: { ExpoMediaLibraryNext, ExpoVideoThumbnails },
  };
}
