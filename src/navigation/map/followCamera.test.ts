/*
 * Checks how a navigation map follows a traveller, from the zoom and heading rules up to the
 * camera that applies them. The camera tests share one fixture, which puts a fresh camera on a
 * fake map and writes down each look the camera asks for. Positions, hand movements and new room
 * sizes go in, and the tests read the answer from that list: it grows when the camera moves and
 * keeps its length when the camera holds still.
 */
import type { Insets, Sight } from '@/platform/map/map.types';
import { clock } from '@/platform/clock/clock';

import { at, type Metres } from '../engine/tracks.testkit';
import { autoFollowZoom, relativeHeading } from './cameraRules';
import { createFollowCamera, type Traveller } from './followCamera';

// One digit of precision accepts a difference below 0.05, so 16.5 stands for roughly 16.45 to
// 16.55.
it.each([
  // Far from a turn, near one, at speed.
  [{ mode: 'WALKING', speed: 1 }, 17.17],
  [{ mode: 'DRIVING', speed: 5, distanceToTurn: 50 }, 16.5],
  [{ mode: 'DRIVING', speed: 30 }, 14.62],
] as const)('%j is shown at zoom %d', (going, zoom) => {
  expect(autoFollowZoom({ latitude: 38.7, ...going })).toBeCloseTo(zoom, 1);
});

it('what lies north-east points to the right of north on a map that is turned there', () => {
  // The difference has to wrap over north: 10 - 350 is -340, which is the same direction as 20.
  expect(relativeHeading(10, 350)).toBe(20);
});

/**
 * Neither resize nor show leads to a look here, because no traveller is known yet. The first go
 * therefore makes looks[0].
 */
function cameraWithMap() {
  const looks: (Sight & { insets: Insets })[] = [];
  const camera = createFollowCamera();
  camera.resize({ height: 800, left: 0, right: 0 });
  camera.show({
    flyTo: () => undefined,
    fit: () => undefined,
    look: (sight, insets) => looks.push({ ...sight, insets }),
  });
  const go = (place: Metres, more: Partial<Traveller> = {}) =>
    camera.follow({ at: at(place), heading: 0, speed: 12, mode: 'DRIVING', ...more });
  // Tells the camera where a hand left the map. Coming to rest asks for no look, so a pan does not
  // lengthen the list.
  const pan = (place: Metres, zoom = 16) => {
    const { latitude, longitude } = at(place);
    camera.rest(zoom, true, { center: [longitude, latitude], bearing: 90 });
  };
  return { camera, looks, go, pan };
}

it('follows, turns with the road, and stands still with whoever stands', () => {
  const { looks, go } = cameraWithMap();
  go([0, 0]);
  go([0, 30], { heading: 90 });
  expect(looks.map(({ bearing }) => bearing)).toEqual([0, 90]);
  // The traveller stands 544 down a map of 800, and 2 * 544 - 800 = 288.
  expect(looks[0].insets.top).toBe(288);
  // Less than 4 metres and 5 degrees from the last look, at almost no speed: the camera holds.
  go([2, 33], { heading: 85, speed: 0.2 });
  expect(looks).toHaveLength(2);
  // The place is the same, but 200 is 110 degrees from the 90 still shown, so the map turns even
  // for someone who stands.
  go([2, 33], { heading: 200, speed: 0.2 });
  expect(looks.at(-1)?.bearing).toBe(200);
});

it('keeps the traveller above what lies over the foot of the map, however high that is', () => {
  const { camera, looks, go } = cameraWithMap();
  go([0, 0]);
  camera.resize({ height: 600, bottom: 200, left: 0, right: 0 });
  camera.resize({ height: 600, bottom: 300, left: 0, right: 0 });
  // The first look belongs to the old height and is dropped. What covers the foot now decides: 600
  // - 200 - 84 = 316, then 600 - 300 - 84 = 216.
  const places = looks.slice(1).map(({ insets }) => (600 + insets.top - insets.bottom) / 2);
  expect(places).toEqual([316, 216]);
});

it('leaves the map to a hand that moves it away, until it is called back', async () => {
  const { camera, looks, go, pan } = cameraWithMap();
  go([0, 0]);
  pan([40, 0]);
  expect(camera.getState().isFollowing).toBe(true);
  pan([3000, 0]);
  expect(camera.getState()).toEqual({ isFollowing: false, bearing: 90 });
  // The position is remembered though nothing moves, so recenter can go to the newest one without
  // waiting for another.
  go([0, 30]);
  expect(looks).toHaveLength(1);
  camera.recenter();
  expect(looks).toHaveLength(2);

  camera.touch(true);
  go([0, 60]);
  camera.touch(false);
  go([0, 90]);
  expect(looks).toHaveLength(2);
  // Letting go keeps the map free for another 1000 ms, which is why the go right after it changed
  // nothing.
  await clock.advance(1500);
  go([0, 120]);
  expect(looks).toHaveLength(3);
});

it('shows another way from near, unless the traveller looks elsewhere', () => {
  const { camera, looks, go, pan } = cameraWithMap();
  go([0, 0], { speed: 0 });
  camera.zoomBy(-4);
  camera.showNewWay();
  // zoomBy looks at once, without a new position. It also ends automatic zoom, so showNewWay
  // returns to the default zoom without easing.
  expect(looks.map(({ zoom }) => Math.round(zoom))).toEqual([16, 12, 16]);
  pan([3000, 0]);
  camera.showNewWay();
  expect(looks).toHaveLength(3);
});
