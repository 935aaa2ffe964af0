import { fitted } from '@/maps/view/mapPoints';
import { type Box, even, type Insets } from '@/platform/map/map.types';

import { stageFrame } from './stageFrame';

const phone = { width: 390, height: 844 };
const italy: Box = [7, 37, 18, 46];
const cards: Insets = { top: 100, bottom: 180, left: 0, right: 0 };

test.each([
  ['on a phone', phone, italy, cards],
  ['beside a story, on its side', { width: 400, height: 250 }, italy, cards],
  ['round half the world', phone, [0, -40, 175, 60] as Box, even(0)],
])('the whole way has room on the stage, with its traveller: %s', (_, room, bounds, covered) => {
  const { insets, height } = stageFrame(bounds, covered, room);
  const { place, zoom } = fitted(bounds, { ...room, height }, insets);
  const [west, south, east, north] = bounds;
  const [[left, top], [right, bottom]] = [place([west, north]), place([east, south])];
  expect(Math.min(left, top, room.width - right, height - bottom)).toBeGreaterThan(15);
  expect((right - left) * (bottom - top)).toBeGreaterThan(5000);
  expect(512 * 2 ** zoom).toBeGreaterThan(height * 0.7);
});

test('on a phone that lies on its side, no stop is hidden by a card', () => {
  const covered = { top: 64, bottom: 108, left: 0, right: 0 };
  const { insets } = stageFrame(italy, covered, { width: 844, height: 390 });
  expect(insets.top).toBeGreaterThan(covered.top);
  expect(insets.bottom).toBeGreaterThan(covered.bottom + 15);
});
