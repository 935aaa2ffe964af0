import { createFilmPlayer } from '../engine/createFilmPlayer';
import { alongEquator, wholeFilm } from '../engine/film.testkit';
import { filmOnMap, followOn } from './filmOnMap';

test('a flight over the date line goes on straight, and its traveller with it', () => {
  const film = wholeFilm(alongEquator(170, -170, -150));
  const drawn = filmOnMap(film)!;
  const [west, , east] = drawn.bounds;
  expect([west, east].map(Math.round)).toEqual([170, 210]);
  expect(drawn.groups.map(({ at }) => Math.round(at[0]))).toEqual([170, 190, 210]);

  const player = createFilmPlayer(film);
  const seen: number[] = [];
  followOn(player, drawn)(({ at }) => seen.push(at[0]));
  for (let share = 0; share <= 1; share += 0.05) player.seek(share);
  player.seek(1);
  expect(seen).toEqual(seen.toSorted((a, b) => a - b));
  expect([seen[0], seen.at(-1)!].map(Math.round)).toEqual([170, 210]);
});

test('stops at one place share a marker; a day without stops shows what is around', () => {
  const { groups } = filmOnMap(wholeFilm(alongEquator(10, 11, 10.0001)))!;
  expect(groups.map(({ displayNumber }) => displayNumber)).toEqual(['1+', '2']);
  const nowhere = wholeFilm(alongEquator(null));
  expect(filmOnMap(nowhere)).toBeNull();
  const [west, , east] = filmOnMap(nowhere, [{ latitude: 0, longitude: 20 }])!.bounds;
  expect((west + east) / 2).toBeCloseTo(20);
});
