/*
 * Checks the invented maps end to end: tiles, style and letters through the HTTP routes, and the
 * streets, shores and directions behind them. Tiles are fetched from the route and decoded again,
 * so encoding is tested along with content. Several tests compare two sides that have to agree,
 * such as a computed route and the streets that the map draws. Expected values are mostly ranges,
 * which leaves room for changes in the generated streets.
 */
import { directionRoutes, routeSegmentsOf } from '../../directions/directionRoutes';
import { routeBetween } from '../../directions/directions';
import { allCities } from '../../planner/guide/places';
import { metersBetween, projectX, projectY, type LatLng } from '../land/geometry';
import { gap, nearestOnStretch } from '../land/plane';
import { shoreOf } from '../land/shore';
import { allTowns, cityKey, townOf } from '../land/towns';
import { NetIndex } from '../streets/netIndex';
import { netOf } from '../streets/streetNet';
import { mapRoutes } from './mapRoutes';
import { readTile } from './readTile.testkit';
import { layersOf } from './tileLayers';

const jeronimos = { lat: 38.69755, lng: -9.2062 };
const castle = { lat: 38.7139, lng: -9.1335 };
/**
 * A fixed origin lets the style test compare the whole glyph address.
 */
const map = mapRoutes({ origin: () => 'http://velmora.test' });

beforeAll(() => void allTowns());

test('a tile reads back as the land, streets and names that stand there', async () => {
  // The projection gives a share of the world from 0 to 1, so multiplying by 2 ** 14 and rounding
  // down gives the tile number. The castle's longitude gives column 7776.
  const [x, y] = [projectX(castle.lng), projectY(castle.lat)].map((at) => Math.floor(at * 2 ** 14));
  const answer = await map.request(`/map/tiles/14/${x}/${y}.pbf`);
  const layers = readTile(new Uint8Array(await answer.arrayBuffer()));
  // Kind 3 is a polygon in the vector tile format, and a positive area shows that the outer ring
  // winds the way the format asks.
  expect(layers.land.every((feature) => feature.kind === 3 && feature.outerArea > 0)).toBe(true);
  expect(layers.street.length).toBeGreaterThan(50);
  const names = layers.spot.map((feature) => feature.tags.name);
  expect(names).toContain('São Jorge Castle');
});

test('land covers both sides of the date line and the pole', async () => {
  const landOf = async (path: string) => {
    const answer = await map.request(`/map/tiles/${path}.pbf`);
    return readTile(new Uint8Array(await answer.arrayBuffer())).land ?? [];
  };
  // A tile measures 4096 units a side, so dividing by this turns areas into shares of the tile.
  const whole = 4096 ** 2;
  const areaOf = async (path: string) =>
    (await landOf(path)).reduce((sum, { outerArea }) => sum + outerArea, 0) / whole;
  // The north-western quarter of the world needs limits on both sides: too little means lost land,
  // too much means that sea was filled in.
  expect(await areaOf('1/0/0')).toBeGreaterThan(0.25);
  expect(await areaOf('1/0/0')).toBeLessThan(0.6);
  expect(await areaOf('2/0/3')).toBeGreaterThan(0.4);
  // This tile touches the date line just south of the equator, where a ring closed the wrong way
  // would leave a band of land across the ocean.
  expect(await areaOf('6/0/32')).toBeLessThan(0.001);
});

test('the style names this server, and its letters can be read', async () => {
  const style = await (await map.request('/map/style.json?theme=dark')).json();
  expect(style.glyphs).toBe('http://velmora.test/map/glyphs/{fontstack}/{range}.pbf');
  // Font names are gathered from the layers themselves, so a font that a layer starts to use is
  // checked without a change here.
  const fonts = new Set<string>(JSON.stringify(style.layers).match(/noto-sans-\w+/g));
  for (const font of fonts) {
    const letters = await map.request(`/map/glyphs/${font}/0-255.pbf`);
    expect((await letters.arrayBuffer()).byteLength).toBeGreaterThan(30_000);
  }
  // A range without a file must answer 200 with an empty body, not an error.
  const missing = await map.request('/map/glyphs/noto-sans-regular/65024-65279.pbf');
  expect([missing.status, (await missing.arrayBuffer()).byteLength]).toEqual([200, 0]);
});

describe.each(allCities().map((city) => [city.city, city] as const))('%s', (_, city) => {
  test('sights stand on land or on the water that they are about, near a street', () => {
    const town = townOf(cityKey(city.city))!;
    const net = netOf(town);
    const index = new NetIndex(net);
    const shore = shoreOf(town);
    const lost = city.sights.filter((sight) => {
      const spot = net.plane.toSpot(sight);
      // Areas are not excused here, although the rivers and lakes do not make way for them: an
      // area's point still has to be inland.
      const isAfloat = ['bridge', 'cruise', 'lake', 'island'].includes(sight.kind);
      return (!isAfloat && shore.inland(spot) < 0) || index.nearest(spot)!.away > 150;
    });
    // Comparing names with an empty list makes a failure say which sights are lost.
    expect(lost.map((sight) => sight.name)).toEqual([]);
  });

  test('a car gets from the middle to every sight', () => {
    // Sights 10 kilometres or more from the middle are left out of this check.
    const near = city.sights.filter((sight) => metersBetween(sight, city) < 10_000);
    const lost = near.filter((sight) => !routeBetween(city, sight, 'DRIVING'));
    expect(lost.map((sight) => sight.name)).toEqual([]);
  });
});

test('a route keeps to the streets, ends at its stops and takes a believable time', () => {
  const net = netOf(townOf('lisbon')!);
  const index = new NetIndex(net);
  const drive = routeBetween(jeronimos, castle, 'DRIVING')!;
  // Each point of the route is measured against the nearest street of the same net; the largest
  // gap has to stay under one metre.
  const strayed = drive.points.map((at) => {
    const spot = net.plane.toSpot(at);
    return gap(spot, index.nearest(spot)!.spot);
  });
  expect(Math.max(...strayed)).toBeLessThan(1);
  expect(metersBetween(drive.points[0], jeronimos)).toBeLessThan(150);
  expect(metersBetween(drive.points.at(-1)!, castle)).toBeLessThan(150);
  const air = metersBetween(jeronimos, castle);
  // A road can't be shorter than the straight line, and beyond 1.6 times that line the detour
  // would be hard to believe.
  expect(drive.distance_m / air).toBeGreaterThan(1);
  expect(drive.distance_m / air).toBeLessThan(1.6);
  const walk = routeBetween(jeronimos, castle, 'WALKING')!;
  expect(walk.duration_s).toBeGreaterThan(drive.duration_s * 3);
  // A precision of -2 accepts a difference of less than 50 metres, which leaves room for the
  // rounding of single steps.
  expect(drive.steps.reduce((sum, step) => sum + step.distance_m, 0)).toBeCloseTo(
    drive.distance_m,
    -2,
  );
});

test('legs between cities follow roads, and no road crosses an ocean', () => {
  const porto = { lat: 41.1465, lng: -8.6148 };
  const reykjavik = { lat: 64.1466, lng: -21.9426 };
  // Four stops make three legs. The last leg joins two equal points and must still succeed, while
  // the one to Iceland has no road and falls back.
  const segments = routeSegmentsOf([castle, porto, reykjavik, { ...reykjavik }], 'car');
  expect(segments.map(({ index, status, travel_mode }) => [index, status, travel_mode])).toEqual([
    [0, 'success', 'DRIVING'],
    [1, 'fallback', 'DRIVING'],
    [2, 'success', 'DRIVING'],
  ]);
  expect(segments[0].distance_meters).toBeGreaterThan(270_000);
  expect(segments[0].distance_meters).toBeLessThan(360_000);
  expect(segments.every(({ coordinates }) => coordinates.length >= 2)).toBe(true);
});

const places = {
  belem: { lat: 38.6916, lng: -9.216 },
  castle,
  rome: { lat: 41.8902, lng: 12.4922 },
  florence: { lat: 43.7731, lng: 11.256 },
  evora: { lat: 38.5714, lng: -7.9135 },
};

/** How far each point lies from the nearest street that the map draws, in points of the screen. */
function offStreets(points: LatLng[], zoom: number): number[] {
  const scale = 2 ** zoom;
  const spots = points.map((at) => ({ x: projectX(at.lng) * scale, y: projectY(at.lat) * scale }));
  // Only tiles that hold a point of the route are built, each of them once.
  const tiles = new Set(spots.map(({ x, y }) => `${Math.floor(x)}/${Math.floor(y)}`));
  const stretches = [...tiles].flatMap((tile) => {
    const [x, y] = tile.split('/').map(Number);
    const { features } = layersOf({ z: zoom, x, y }).find(({ name }) => name === 'street')!;
    // A line is a flat list of x and y, so stretches start at even places. Three points are six
    // numbers and give stretches at 0 and 2.
    return features.flatMap((street) =>
      (street.kind === 'line' ? street.lines : []).flatMap((line) =>
        line.slice(0, -3).flatMap((_, i) => (i % 2 ? [] : [line.slice(i, i + 4)])),
      ),
    );
  });
  return spots.map((spot) =>
    stretches.reduce((least, stretch) => {
      // Street lines are shares of the world and are scaled like the points, so one unit is one
      // tile; the factor 512 below turns that into screen points.
      const [x1, y1, x2, y2] = stretch.map((n) => n * scale);
      const near = nearestOnStretch(spot, { x: x1, y: y1 }, { x: x2, y: y2 });
      return Math.min(least, gap(spot, near) * 512);
    }, Infinity),
  );
}

test.each([
  ['belem', 'castle', 'bus', 12],
  ['belem', 'castle', 'walking', 12],
  ['rome', 'florence', 'train', 6],
] as const)('from %s to %s by %s the way lies on what the map shows', (from, to, mode, zoom) => {
  const [{ coordinates }] = routeSegmentsOf([places[from], places[to]], mode);
  // A point counts as off the street beyond 3 screen points, and fewer than a tenth of the points
  // may be. A tile without streets yields Infinity and so counts as off.
  const off = offStreets(coordinates, zoom).filter((away) => away > 3);
  expect(off.length / coordinates.length).toBeLessThan(0.1);
});

test('a day trip has a road of its own, over the bridge', () => {
  const drive = routeBetween(places.castle, places.evora, 'DRIVING')!;
  // The limit is tighter than for the drive in town, so a long detour round the water would fail.
  expect(drive.distance_m / metersBetween(places.castle, places.evora)).toBeLessThan(1.35);
});

test('names are found with and without accents, but not in another country', async () => {
  const statusOf = async (name: string) =>
    (
      await directionRoutes().request(
        `/destinations/geocode?place_name=${encodeURIComponent(name)}`,
      )
    ).status;
  expect(await statusOf('jeronimos monastery, LISBON')).toBe(200);
  expect(await statusOf('Lisbon, Lisbon')).toBe(200);
  expect(await statusOf('Munich, Germany')).toBe(200);
  // The same city under the wrong country has to be refused, so the part after the comma can't
  // simply be ignored.
  expect(await statusOf('Munich, Portugal')).toBe(404);
  expect(await statusOf('Castle in the Air')).toBe(404);
});

test('a broken request for directions is refused', async () => {
  const statusOf = async (body: string) =>
    (await directionRoutes().request('/directions/compute', { method: 'POST', body })).status;
  expect(await statusOf('no json')).toBe(422);
  expect(await statusOf('{"waypoints":[{"lat":1,"lng":2},{"lat":"x","lng":2}]}')).toBe(422);
  // The valid request at the end shows that the two refusals come from their bodies and not from
  // the route itself.
  expect(await statusOf('{"waypoints":[{"lat":38.7,"lng":-9.14},{"lat":38.71,"lng":-9.14}]}')).toBe(
    200,
  );
});
