import type { MapPackRecord } from './mapPackRecord';
import {
  offlineMaxZoomFor,
  pointTopUpRegion,
  storedPlanCovers,
  storedRegions,
} from './packCoverage';
import { planMapPackRegions, streetBoxes, totalTiles } from './planMapPackRegions';
import { boundsContain } from './regions';

const at = (latitude: number | string, longitude: number | string) => ({ latitude, longitude });
const lisbon = at(38.71, -9.14);
const moscow = at(55.75, 37.62);
const kinds = (regions: { kind: string }[]) => regions.map(({ kind }) => kind).join();

test('a town is one region down to its streets; a continent gets days and streets apart', () => {
  const town = planMapPackRegions({ stops: [lisbon, at(38.7, -9.2), at('', 1)], days: [[lisbon]] });
  expect(town).toMatchObject([{ kind: 'overview', minZoom: 0, maxZoom: 14 }]);

  const day = [lisbon, at(38.75, -9.1)];
  const plan = planMapPackRegions({ stops: [lisbon, moscow], days: [day, [moscow], [...day], []] });
  expect(kinds(plan)).toBe('overview,day,day,street,street');
  const [{ maxZoom, estimatedTiles }, ...details] = plan;
  expect(estimatedTiles).toBeLessThanOrEqual(6000);
  expect(details.every(({ minZoom }) => minZoom === maxZoom + 1)).toBe(true);
  expect(Math.max(...details.map((region) => region.maxZoom))).toBe(14);
  expect(totalTiles(plan)).toBeLessThan(12_000);

  const pacific = planMapPackRegions({ stops: [at(-17, 178), at(-14, -171), at(90, 0)] });
  expect(pacific[0].maxZoom).toBeLessThan(8);
  expect(planMapPackRegions({ stops: [at('x', 1)] })).toEqual([]);
});

test('the boxes round neighbouring stops grow together', () => {
  const chain = [at(0, 0), at(0, 0.07), at(0, 0.035), at(1, 1)];
  const boxes = streetBoxes(chain);
  expect(boxes).toHaveLength(2);
  expect(boxes[0].maxLng).toBeCloseTo(0.09);
});

const regions = planMapPackRegions({ stops: [lisbon, moscow], days: [[lisbon]] });
const record = { status: 'complete', planVersion: 2, regions } as MapPackRecord;

test.each<[string, Partial<MapPackRecord>, boolean]>([
  ['whole', {}, true],
  ['on its way', { status: 'downloading' }, false],
  ['of an old plan', { planVersion: undefined }, false],
  ['without its streets', { regions: regions.slice(0, 1) }, false],
])('a map that is %s', (_, change, covers) => {
  const moved = planMapPackRegions({ stops: [at(38.711, -9.141), moscow], days: [[lisbon]] });
  expect(storedPlanCovers({ ...record, ...change }, moved)).toBe(covers);
});

test('a new place adds what the map lacks round it', () => {
  const top = regions[0].maxZoom;
  expect(pointTopUpRegion(regions, lisbon)).toBeNull();
  expect(pointTopUpRegion(regions, at(48, 11))).toMatchObject({ minZoom: top + 1, maxZoom: 14 });
  const elsewhere = pointTopUpRegion(regions, at(-33.9, 18.4));
  expect(elsewhere).toMatchObject({ kind: 'street', minZoom: 0, maxZoom: 14 });
  expect(pointTopUpRegion([], lisbon)).toBeNull();

  const near = { minLat: 38.7, maxLat: 38.72, minLng: -9.15, maxLng: -9.13 };
  expect(boundsContain(regions[0].bounds, near)).toBe(true);
  expect(offlineMaxZoomFor(regions, near)).toBe(14);
  expect(offlineMaxZoomFor(regions, { ...near, maxLng: 0 })).toBe(top);
  expect(offlineMaxZoomFor(regions, { ...near, minLat: -60 })).toBeNull();
  const old = { bounds: near, maxZoom: 12 } as MapPackRecord;
  expect(storedRegions(old)).toMatchObject([{ kind: 'overview', minZoom: 0, maxZoom: 12 }]);
});
