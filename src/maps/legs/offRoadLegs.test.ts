/*
 * Checks when a pinned stop gets a leg between it and the end of the road, and where the label of
 * that leg goes. Each row builds its ways from distances in metres and compares short texts made
 * of key, length and label edge. Many rows come in pairs just within and just beyond a limit: 200
 * m off the road, 25 m beside the stop, 50 m between road ends.
 */
import { computeOffRoadLegs } from './offRoadLegs';
import type { GeoPoint, RouteSegment } from './route.types';

/**
 * Degrees in one metre, with about 111,195 metres to a degree.
 */
const METRE = 1 / 111_194.93;
/** So many metres north and east of the middle of the world, where both are alike. */
const at = (north: number, east = 0): GeoPoint => ({
  latitude: north * METRE,
  longitude: east * METRE,
});
const hut = { stop_kind: 'custom', stop_key: 'c:7', name: 'Hut', ...at(0) };

type Way = Pick<RouteSegment, 'origin' | 'destination' | 'coordinates'>;
/**
 * More than 12 km off, so this end of a way can't be taken for one at the hut.
 */
const far = at(9000, 9000);
/**
 * `end` is where the road stops and `stop` the place it was meant to reach; the gap between them
 * is what is tested.
 */
const arriving = (end: GeoPoint, stop = at(0)): Way => ({
  origin: far,
  destination: stop,
  coordinates: [far, end],
});
const leaving = (start: GeoPoint): Way => ({
  origin: at(0),
  destination: far,
  coordinates: [start, far],
});

/**
 * The number in a key counts the legs found for that stop, not the ways, so a skipped way leaves
 * no gap.
 */
const legs = (ways: Way[], route: object[] = [hut]) =>
  computeOffRoadLegs(
    route,
    ways.map((way, index) => ({ index, status: 'success', isFallback: false, ...way })),
  ).map((leg) => `${leg.key} ${Math.round(leg.distanceKm * 1000)} ${leg.labelAnchor}`);

test.each([
  ['a road that ends 199 m away leads to the door', legs([arriving(at(199))]), []],
  ['one that ends 201 m away does not', legs([arriving(at(201))]), ['c:7-arrive-1 201 bottom']],
  ['a way to 24 m beside the stop leads to it', legs([arriving(at(300), at(24))]).length, 1],
  ['a way to 26 m beside it leads elsewhere', legs([arriving(at(300), at(26))]), []],
  [
    'the way on from the same end of the road is no second leg',
    legs([arriving(at(300)), leaving(at(300, 49))]),
    ['c:7-arrive-1 300 bottom'],
  ],
  [
    'the way on from another end is one',
    legs([arriving(at(300)), leaving(at(300, 61))]),
    ['c:7-arrive-1 300 bottom', 'c:7-depart-2 306 bottom'],
  ],
  [
    'a label stands beyond the end of the road, seen from the stop',
    [at(0, 300), at(0, -300), at(-300), at(300, 300)].flatMap((end) => legs([arriving(end)])),
    [
      'c:7-arrive-1 300 left',
      'c:7-arrive-1 300 right',
      'c:7-arrive-1 300 top',
      'c:7-arrive-1 424 left',
    ],
  ],
  ['two stops at one place have their legs once', legs([arriving(at(300))], [hut, hut]).length, 1],
  ['a museum has a road', legs([arriving(at(300))], [{ ...hut, stop_kind: undefined }]), []],
  [
    'a place that nobody located has none',
    legs([arriving(at(300))], [{ ...hut, latitude: '' }]),
    [],
  ],
])('%s', (_, found, expected) => expect(found).toEqual(expected));
