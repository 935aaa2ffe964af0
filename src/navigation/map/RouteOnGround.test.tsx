/*
 * Renders the route with a surface that draws nothing but notes which points each line was given.
 * This shows that the near and the far part together make the whole way ahead, and that a step
 * forward does not hand over the long far part again.
 */
import { render } from '@testing-library/react-native';
import { useState } from 'react';

import { createGifts, GiverProvider } from '@/maps/view/layerGifts';
import { OnGround } from '@/maps/view/layerParts';
import { Ground, type Surface } from '@/maps/view/surface';
import type { LineProps, Point } from '@/platform/map/map.types';

import type { NavigationState } from '../engine/navigationEngine';
import { RouteOnGround } from './RouteOnGround';

const path = Array.from({ length: 20_000 }, (_, i) => ({ latitude: i / 1000, longitude: 0 }));
const route = { path, segments: [] };
const points = path.map(({ longitude, latitude }): Point => [longitude, latitude]);

const drawn: Record<string, Point[]> = {};
let pointsGiven = 0;
const surface: Surface = {
  Marker: () => null,
  Line({ id, lines }: LineProps) {
    // An id arrives with one piece more in front and one behind; both are cut off, so
    // far-route-edge stays whole. A line that is not given anew keeps its last points here.
    drawn[id.split('-').slice(1, -1).join('-')] = lines.flat();
    pointsGiven += lines.flat().length;
    return null;
  },
};

function Map({ state }: { state: NavigationState }) {
  const [gifts] = useState(createGifts);
  return (
    <>
      <Ground surface={surface} gifts={gifts} />
      <GiverProvider value={{ gifts, order: 0 }}>
        <OnGround>
          <RouteOnGround
            state={state}
            goal={path[path.length - 1]}
            heading={0}
            facing={null}
            showsDistance={false}
          />
        </OnGround>
      </GiverProvider>
    </>
  );
}

/**
 * The traveller stands a little east of the path, so that the position can be told from the path's
 * own points.
 */
const stateAt = (nearestPointIndex: number, isOffRoute = false) =>
  ({
    route,
    userPosition: { latitude: nearestPointIndex / 1000, longitude: 0.0001 },
    progress: { nearestPointIndex, isOffRoute },
  }) as unknown as NavigationState;

/** The parts of a line, which meet in a point. */
const wholeOf = (id: string) => [...drawn[id], ...drawn[`far-${id}`].slice(1)];

test('the whole way ahead is on the map, which gets only a little of it with each position', () => {
  const { rerender } = render(<Map state={stateAt(0)} />);
  // The places lie around the border of a stretch at 1000, in the middle and at the very end, and
  // the last one goes back.
  for (const place of [998, 999, 1000, 7000, 19_998, 19_999, 7000]) {
    rerender(<Map state={stateAt(place)} />);
    // At the last point the index is held at 19,999, so a line from the traveller to the goal is
    // still expected.
    const ahead = [[0.0001, place / 1000], ...points.slice(Math.min(place + 1, 19_999))];
    for (const id of ['route', 'route-edge']) expect(wholeOf(id)).toEqual(ahead);
  }
  pointsGiven = 0;
  rerender(<Map state={stateAt(7001)} />);
  expect(drawn.route[0]).toEqual([0.0001, 7.001]);
  // From 7001 to the border at 8000 there are about 1000 points, given to the edge and to the
  // route, so about 2000. The far part would add some 12,000 for each.
  expect(pointsGiven).toBeLessThan(3000);
  rerender(<Map state={stateAt(7100, true)} />);
  expect(wholeOf('route')).toEqual(points.slice(7100));
});
