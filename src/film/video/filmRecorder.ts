import { presentUser } from '@/core/outbox/presentUser';
import { dialog } from '@/core/ui/dialog';
import { clock } from '@/platform/clock/clock';
import { files } from '@/platform/files/files';
import { screenRecorder } from '@/platform/screen/recorder';
import { randomUUID } from '@/platform/storage/uuid';

import type { FilmPlayer } from '../engine/film.types';
import { NOT_RECORDING, recordingState } from './recordingState';
import { keepVideo } from './videoOutbox';
import { videoSessions } from './videoSessions';
import { videoTexts } from './videoTexts';

/** The phone's own question has gone from the screen by then. */
const BEFORE_PLAY_MS = 500;
const AFTER_END_MS = 3000;
const LONGEST_SECONDS = 300;

let stopCurrent: (() => Promise<void>) | null = null;

/** Follows a recording to its one end, whoever or whatever ends it. */
function followRecording(player: FilmPlayer, key: string, tripId: number) {
  const begun = clock.now();
  // Its end may come after that of the session.
  const userId = presentUser() ?? undefined;
  const waits = [clock.after(LONGEST_SECONDS * 1000, () => void stop())];
  // The backend may take shorter ones only. Without a network it is asked later.
  videoSessions
    .of(key, tripId)
    .then(({ max_duration }) => {
      const left = (max_duration || LONGEST_SECONDS) * 1000 - (clock.now() - begun);
      if (ending === null) waits.push(clock.after(left, () => void stop()));
    })
    .catch((error) => console.warn('[FilmRecorder] No session yet:', error));
  // It may have come to its end before, and is yet to begin anew.
  let hasPlayed = false;
  const unfollow = player.subscribe(() => {
    const { status } = player.getState();
    hasPlayed ||= status === 'playing';
    if (!hasPlayed || status !== 'ended') return;
    unfollow();
    waits.push(clock.after(AFTER_END_MS, () => void stop()));
  });

  let ending: Promise<void> | null = null;
  async function end(): Promise<void> {
    waits.forEach((cancel) => cancel());
    unfollow();
    stopCurrent = null;
    recordingState.replaceState({ isRecording: true, isBusy: true });
    const seconds = Math.floor((clock.now() - begun) / 1000);
    try {
      const recorded = await screenRecorder.stop();
      if (!recorded) throw new Error('The recorder has made no video');
      await keepVideo(recorded, { key, tripId, userId, seconds });
    } catch (error) {
      console.warn('[FilmRecorder] A recording is lost:', error);
      dialog.notice(videoTexts.t('video.not_recorded'));
    } finally {
      dialog.hold(false);
      recordingState.replaceState(NOT_RECORDING);
    }
  }
  const stop = () => (ending ??= end());
  return stop;
}

export const filmRecorder = {
  /**
   * Plays the film from its beginning and records it. Who would rather not record sees it all the
   * same. `isShown`: the film may be closed while the phone asks, and no other screen is recorded.
   */
  async start(player: FilmPlayer, tripId: number, isShown = () => true): Promise<void> {
    if (!screenRecorder.isThere)
      return dialog.notice(videoTexts.t('video.by_hand_title'), videoTexts.t('video.by_hand'), () =>
        player.restart(),
      );
    if (recordingState.state.isRecording || recordingState.state.isBusy) return;
    recordingState.replaceState({ isRecording: false, isBusy: true });
    player.pause();
    let isOn = false;
    try {
      isOn = await screenRecorder.start(() => void stopCurrent?.());
      if (isOn && !isShown()) {
        isOn = false;
        const unwanted = await screenRecorder.stop();
        if (unwanted) await files.remove(unwanted);
      }
    } catch (error) {
      console.warn('[FilmRecorder] The screen could not be recorded:', error);
      dialog.notice(videoTexts.t('video.not_recorded'));
    }
    recordingState.replaceState(isOn ? { isRecording: true, isBusy: false } : NOT_RECORDING);
    if (isOn) {
      dialog.hold(true);
      stopCurrent = followRecording(player, randomUUID(), tripId);
    }
    clock.after(BEFORE_PLAY_MS, () => isShown() && player.restart());
  },

  /** What has been recorded so far becomes the video. */
  stop: async (): Promise<void> => stopCurrent?.(),
};
