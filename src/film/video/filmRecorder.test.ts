import { session } from '@/core/session/session';
import { network } from '@/platform/network/network';
import { setNetwork } from '@/platform/network/network.node';
import { clock } from '@/platform/clock/clock';
import { filming } from '@/platform/screen/recorder.node';

import { createFilmPlayer } from '../engine/createFilmPlayer';
import { italy, wholeFilm } from '../engine/film.testkit';
import { filmRecorder } from './filmRecorder';
import { recordingState } from './recordingState';
import { storedVideos } from './videoEntry';

jest.mock('./videoSessions', () => ({
  videoSessions: { of: async () => ({ max_duration: 120 }), keepOnly: async () => undefined },
}));

const turns = async () => {
  for (let i = 0; i < 50; i++) await new Promise<void>((done) => setImmediate(done));
};

test('a film is recorded from its beginning to a moment after its end, and stopped once', async () => {
  setNetwork({ connected: false, reachable: false });
  session.store.setState({ user: { id: 3 } });
  expect(network.state().online).toBe(false);
  const player = createFilmPlayer(wholeFilm(italy));
  const { duration } = player.getState().film;
  player.mapIsDrawn();
  player.seek(0.5);
  await Promise.all([filmRecorder.start(player, 7), filmRecorder.start(player, 7)]);
  expect(filming.started).toBe(1);
  await clock.advance(600);
  expect(player.at().progress).toBeLessThan(0.1);

  // The film stays that of whoever has begun it.
  session.store.setState({ user: null });
  await clock.advance(duration);
  expect(player.getState().status).toBe('ended');
  expect(recordingState.state.isRecording).toBe(true);
  await clock.advance(3000);
  filming.end();
  await filmRecorder.stop();
  await turns();
  expect(filming.stopped).toBe(1);
  expect(recordingState.state.isRecording).toBe(false);
  expect(await storedVideos.get()).toEqual([
    expect.objectContaining({
      tripId: 7,
      userId: 3,
      seconds: Math.floor((duration + 3600) / 1000),
    }),
  ]);

  // The time of the first recording means nothing to the next.
  await filmRecorder.start(player, 7);
  await clock.advance(5000);
  player.pause();
  await clock.advance(110_000);
  await turns();
  expect(filming.stopped).toBe(1);
  await clock.advance(5000);
  await turns();
  expect(filming.stopped).toBe(2);
});

test('a film that is closed while the phone asks is not recorded', async () => {
  const player = createFilmPlayer(wholeFilm(italy));
  const { started, stopped } = filming;
  await filmRecorder.start(player, 7, () => false);
  await clock.advance(600);
  expect([filming.started - started, filming.stopped - stopped]).toEqual([1, 1]);
  expect(recordingState.state.isRecording).toBe(false);
  expect(player.getState().status).toBe('ready');
});
