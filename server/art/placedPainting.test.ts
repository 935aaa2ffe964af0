/*
 * Takes each stop to the screen in two ways, through the painting's pixels and straight through
 * the map, and wants both to meet within 3 pixels.
 */
import { fitted } from '../../src/maps/view/mapPoints';
import { boundsOf, frameAround, pixelOf } from './painting/frame';

test('stops of a film lie where they are painted', () => {
  const stops = [
    { lat: 38.71, lng: -9.14 },
    { lat: 41.15, lng: -8.61 },
    { lat: 37.02, lng: -7.93 },
  ];
  const frame = frameAround(stops, 'portrait');
  const { sw_lng, sw_lat, ne_lng, ne_lat } = boundsOf(frame);
  const insets = { top: 170, bottom: 260, left: 28, right: 28 };
  const { place } = fitted([-9.14, 37.02, -7.93, 41.15], { width: 390, height: 844 }, insets);
  const [left, top] = place([sw_lng, ne_lat]);
  const [right, bottom] = place([ne_lng, sw_lat]);
  for (const stop of stops) {
    const painted = pixelOf(frame, stop);
    const [x, y] = place([stop.lng, stop.lat]);
    // A share of the painting is the same share on screen: a quarter across lies at left + 0.25 *
    // (right - left).
    const across = left + (painted.x / frame.width) * (right - left);
    const down = top + (painted.y / frame.height) * (bottom - top);
    expect(Math.hypot(across - x, down - y)).toBeLessThan(3);
  }
});
