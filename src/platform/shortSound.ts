import type { ShortSound } from './shortSound.types';

/** `source` is a sound among the app's assets. It is made ready at once. */
export function shortSound(source: number): ShortSound {
  let finish = () => {};
  const opened = import('expo-audio').then(({ createAudioPlayer }) => {
    const player = createAudioPlayer(source, { keepAudioSessionActive: true });
    player.addListener('playbackStatusUpdate', ({ didJustFinish }) => {
      if (didJustFinish) finish();
    });
    return player;
  });
  opened.catch(() => undefined); // Whoever plays it hears of it.
  return {
    async play() {
      const player = await opened;
      await new Promise<void>((done) => {
        finish = done;
        player.play();
      });
    },
    async stop() {
      const player = await opened;
      finish();
      player.pause();
      await player.seekTo(0);
    },
  };
}
