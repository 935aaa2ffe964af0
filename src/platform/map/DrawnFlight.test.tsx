import { act, render } from '@testing-library/react-native';

import { clock } from '../clock/clock';
import { DrawnFlight } from './DrawnFlight';
import type { Flown } from './flight.types';
import type { LineProps, MarkerProps, Point } from './map.types';

const path = Array.from({ length: 9 }, (_, i): Point => [i, 0]);
const look = { color: 'blue', width: 4 };
const stretches = [
  { first: 0, last: 4, ...look },
  { first: 4, last: 8, ...look },
];

test('the map is given a growing line ten times a second, and finished ones only at a stop', async () => {
  const lines: Record<string, LineProps['lines'][]> = { flown: [], flying: [] };
  const markers: MarkerProps[] = [];
  const on = {
    Line: ({ id, lines: given }: LineProps) => void lines[id.split('-')[0]].push(given),
    Marker: (marker: MarkerProps) => void markers.push(marker),
  };
  const followers = new Set<(now: Flown) => void>();
  const follow = (tell: (now: Flown) => void) => {
    followers.add(tell);
    return () => void followers.delete(tell);
  };
  render(
    <DrawnFlight on={on} path={path} stretches={stretches} follow={follow} level={1}>
      <></>
    </DrawnFlight>,
  );
  async function fly(from: number, to: number) {
    for (let frame = 0; frame < 60; frame++) {
      const x = from + ((to - from) * frame) / 59;
      act(() => followers.forEach((tell) => tell({ at: [x, 0], passed: Math.floor(x) })));
      await act(() => clock.advance(16));
    }
    await act(() => clock.advance(100));
  }

  await fly(0, 3.5);
  expect(markers).toHaveLength(60);
  expect(new Set(markers.map(({ children }) => children)).size).toBe(1);
  expect(lines.flying.length).toBeLessThan(20);
  expect(lines.flying.at(-1)).toEqual([[...path.slice(0, 4), [3.5, 0]]]);
  expect(lines.flown).toEqual([]);

  await fly(4.2, 7.5);
  expect(lines.flying.at(-1)).toEqual([[...path.slice(4, 8), [7.5, 0]]]);
  expect(lines.flown).toEqual([[path.slice(0, 5)]]);

  await fly(0, 0);
  expect(lines.flying.at(-1)).toEqual([[path[0], path[0]]]);
});
