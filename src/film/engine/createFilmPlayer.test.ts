import { clock } from '@/platform/clock/clock';

import { buildFilm } from './buildFilm';
import { createFilmPlayer } from './createFilmPlayer';
import { alongEquator, italy, wholeFilm } from './film.testkit';
import type { FilmPlayer } from './film.types';

const three = wholeFilm(alongEquator(10, 11, 12));
const [atFirst, leg, atSecond] = three.moments;

function onMap(film = three, options = {}): FilmPlayer {
  const player = createFilmPlayer(film, options);
  player.mapIsDrawn();
  return player;
}
const now = (player: FilmPlayer) => {
  const { status, stop, isMoving } = player.getState();
  return [status, stop, isMoving ? 'moving' : 'still'].join(' ');
};

test('twelve days play to their end, each label once', async () => {
  const player = onMap(wholeFilm(italy));
  const shown: number[] = [];
  player.subscribe(() => {
    const { stop } = player.getState();
    if (stop !== (shown.at(-1) ?? -1)) shown.push(stop);
  });
  expect(now(player)).toBe('ready -1 still');
  player.play();
  await clock.advance(70_000);
  expect(now(player)).toBe('ended 11 still');
  expect(shown).toEqual(italy.route.map((_, i) => i));
  expect(player.at()).toMatchObject({ progress: 1, longitude: expect.closeTo(9.19) });
});

test('a pause at a stop keeps what is left of it, however often it is pressed', async () => {
  const player = onMap();
  player.play();
  await clock.advance(atSecond.from + 500);
  expect(now(player)).toBe('playing 1 still');
  player.pause();
  await clock.advance(60_000);
  player.pause();
  expect(now(player)).toBe('paused 1 still');
  player.play();
  player.play();
  await clock.advance(1400);
  expect(now(player)).toBe('playing 1 still');
  await clock.advance(200);
  expect(now(player)).toBe('playing 1 moving');
});

test('frames come while it moves on, and none while it stands', async () => {
  const player = onMap();
  const seen: number[] = [];
  const forget = player.onFrame(({ longitude }) => seen.push(longitude));
  player.play();
  await clock.advance(leg.from + 1000);
  expect(seen.length).toBeGreaterThan(100);
  expect(seen).toEqual(seen.toSorted((a, b) => a - b));
  player.pause();
  seen.length = 0;
  await clock.advance(1000);
  expect(seen).toEqual([]);
  player.seek(1);
  expect(seen).toEqual([12]);
  forget();
});

test('play waits for the map and the ways, but not for ever', async () => {
  const { route, days } = alongEquator(10, 11, 12);
  const straight = buildFilm({ route, days });
  const player = createFilmPlayer(straight);
  player.play();
  player.mapIsDrawn();
  await clock.advance(1000);
  expect(now(player)).toBe('starting -1 still');
  player.show(three);
  expect(now(player)).toBe('playing 0 still');

  // Without a network nobody knows the roads.
  const offline = createFilmPlayer(straight);
  offline.play();
  await clock.advance(3000);
  expect(now(offline)).toBe('playing 0 still');
  await clock.advance(1000);
  offline.pause();
  offline.play();
  expect(now(offline)).toBe('playing 0 still');
  await clock.advance(1000);
  // What comes after the traveller has set off is for the next time.
  offline.show(three);
  expect(offline.getState().film).toBe(straight);
  offline.restart();
  expect(offline.getState()).toMatchObject({ film: three, run: 1 });
  offline.pause();
  expect(now(offline)).toBe('ready -1 still');
  await clock.advance(10_000);
  expect(now(offline)).toBe('ready -1 still');
});

test('a film in a loop begins anew until it is paused; any other when play is pressed', async () => {
  const player = onMap(three, { loop: true });
  player.play();
  await clock.advance(three.duration);
  expect(now(player)).toBe('ended 2 still');
  await clock.advance(2000 + atFirst.to);
  expect(now(player)).toBe('playing 0 moving');
  player.seek(1);
  player.pause();
  await clock.advance(60_000);
  expect(now(player)).toBe('ended 2 still');
  player.play();
  expect(now(player)).toBe('playing 0 still');
  expect(player.getState().run).toBe(2);
  player.pause();
});

test.each([
  ['a single stop', [10], 'playing 0 still', 'ended 0 still'],
  ['no stop', [null], 'ready -1 still', 'ready -1 still'],
])('a film of %s', async (_what, longitudes, first, last) => {
  const player = onMap(wholeFilm(alongEquator(...longitudes)));
  player.play();
  expect(now(player)).toBe(first);
  await clock.advance(5000);
  expect(now(player)).toBe(last);
});
