import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { clock } from '@/platform/clock/clock';

import { createFilmPlayer } from '../engine/createFilmPlayer';
import { alongEquator, wholeFilm } from '../engine/film.testkit';
import { FilmStage } from './FilmStage';

test('where no map can be drawn, the film plays on plain paper', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  // However busy the machine is, only the test moves time on.
  jest.spyOn(performance, 'now').mockReturnValue(0);
  const player = createFilmPlayer(wholeFilm(alongEquator(10, 11, 12)));
  render(<FilmStage player={player} tripId={null} />);
  fireEvent(screen.root, 'layout', { nativeEvent: { layout: { width: 390, height: 800 } } });
  const numbers = () => screen.queryAllByText(/^\d$/).map(({ props }) => props.children);

  act(() => player.play());
  await act(() => clock.advance(100));
  expect(player.getState().status).toBe('playing');
  expect(numbers()).toEqual(['1']);
  await act(() => clock.advance(player.getState().film.moments[2].from));
  expect(numbers()).toEqual(['1', '2']);
  await act(() => clock.advance(60_000));
  expect(numbers()).toEqual(['1', '2', '3']);

  act(() => player.restart());
  expect(numbers()).toEqual(['1']);
  act(() => player.pause());
});
