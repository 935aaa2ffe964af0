import { readFileSync } from 'node:fs';
import { feature, mesh } from 'topojson-client';
import type { GeometryCollection, Topology } from 'topojson-specification';
import { clipLine, clipPolygon } from './clip';
import {
  boxesMeet,
  boxOf,
  projectLine,
  ringArea,
  ringHolds,
  type Box,
  type Line,
  type Polygon,
} from './geometry';

type Atlas = Topology<{
  countries: GeometryCollection<{ name: string }>;
  land: GeometryCollection;
}>;
type Detail = '50m' | '10m';

interface Country {
  name: string;
  /** Where its name stands: the middle of its largest part. */
  at: Line;
  /** Share of the square world map. */
  size: number;
}

interface World {
  land: Polygon[];
  borders: Line[];
}

const worlds = new Map<Detail, World>();
let countries: Country[] | null = null;

function readAtlas(detail: Detail): Atlas {
  return JSON.parse(readFileSync(require.resolve(`world-atlas/countries-${detail}.json`), 'utf8'));
}

/**
 * The atlas is made for globes: its rings run on across the date line and round the south pole. On a
 * flat map a ring is unrolled, and drawn once more a world's width away when it leaves the map.
 */
function unroll(positions: number[][]): Line {
  const line = projectLine(positions);
  let turns = 0;
  for (let i = 2; i < line.length; i += 2) {
    const step = line[i] + turns - line[i - 2];
    if (Math.abs(step) > 0.5) turns -= Math.sign(step);
    line[i] += turns;
  }
  if (turns !== 0) line.push(line[line.length - 2], 1, line[0], 1, line[0], line[1]);
  return line;
}

function flatPolygons(rings: number[][][]): Polygon[] {
  const polygon = rings.map(unroll);
  const { minX, maxX } = boxOf(polygon[0]);
  const shifts = [0, ...(minX < 0 ? [1] : []), ...(maxX > 1 ? [-1] : [])];
  return shifts.map((shift) =>
    shift === 0
      ? polygon
      : polygon.map((ring) => ring.map((n, i) => (i % 2 === 0 ? n + shift : n))),
  );
}

function polygonsOf(geometry: GeoJSON.Geometry): Polygon[] {
  if (geometry.type === 'Polygon') return flatPolygons(geometry.coordinates);
  return geometry.type === 'MultiPolygon' ? geometry.coordinates.flatMap(flatPolygons) : [];
}

function worldIn(detail: Detail): World {
  const known = worlds.get(detail);
  if (known) return known;
  const atlas = readAtlas(detail);
  const land = feature(atlas, atlas.objects.land).features.flatMap((part) =>
    polygonsOf(part.geometry),
  );
  const borders = mesh(atlas, atlas.objects.countries, (a, b) => a !== b).coordinates;
  const world = { land, borders: borders.map(projectLine) };
  worlds.set(detail, world);
  return world;
}

/** The point of a polygon that is farthest from its edges, to a few per cent. */
function middleOf(polygon: Polygon): Line {
  const box = boxOf(polygon[0]);
  let best: Line = [(box.minX + box.maxX) / 2, (box.minY + box.maxY) / 2];
  let bestRoom = -1;
  const steps = 18;
  // A coast of thousands of points is judged by some two hundred of them.
  const stride = 2 * Math.ceil(polygon[0].length / 400);
  for (let i = 1; i < steps * steps; i++) {
    const x = box.minX + ((box.maxX - box.minX) * (i % steps)) / steps;
    const y = box.minY + ((box.maxY - box.minY) * Math.floor(i / steps)) / steps;
    if (!ringHolds(polygon[0], x, y)) continue;
    let room = Infinity;
    for (let at = 0; at < polygon[0].length; at += stride) {
      // Names are wide and low, so room to the sides counts for more.
      const away = (polygon[0][at] - x) ** 2 + ((polygon[0][at + 1] - y) * 1.8) ** 2;
      if (away < room) room = away;
    }
    if (room > bestRoom) [best, bestRoom] = [[x, y], room];
  }
  return best;
}

export function allCountries(): Country[] {
  if (countries) return countries;
  const atlas = readAtlas('50m');
  countries = feature(atlas, atlas.objects.countries).features.flatMap((part) => {
    const bySize = polygonsOf(part.geometry).sort(
      (a, b) => Math.abs(ringArea(b[0])) - Math.abs(ringArea(a[0])),
    );
    if (bySize.length === 0 || part.properties.name === 'Antarctica') return [];
    const size = Math.abs(ringArea(bySize[0][0])) / 2;
    return [{ name: part.properties.name, at: middleOf(bySize[0]), size }];
  });
  return countries.sort((a, b) => b.size - a.size);
}

/**
 * The world cut to one tile. Each tile is cut from the tile above it, so that a street corner never
 * walks along the coast of a whole continent.
 */
const cuts = new Map<string, World>();
const MOST_CUTS = 600;

export function worldAround(detail: Detail, z: number, x: number, y: number): World {
  const key = `${detail}/${z}/${x}/${y}`;
  const known = cuts.get(key);
  if (known) return known;
  const above = z === 0 ? worldIn(detail) : worldAround(detail, z - 1, x >> 1, y >> 1);
  const box = tileBox(z, x, y);
  const cut: World = {
    land: above.land.flatMap((polygon) => {
      const cutOut = boxesMeet(boxOf(polygon[0]), box) ? clipPolygon(polygon, box) : null;
      return cutOut ? [cutOut] : [];
    }),
    borders: above.borders.flatMap((line) =>
      boxesMeet(boxOf(line), box) ? clipLine(line, box) : [],
    ),
  };
  if (cuts.size >= MOST_CUTS) cuts.delete(cuts.keys().next().value!);
  cuts.set(key, cut);
  return cut;
}

const LAND_ZOOM = 7;

export function isLand(x: number, y: number): boolean {
  const scale = 2 ** LAND_ZOOM;
  const { land } = worldAround('10m', LAND_ZOOM, Math.floor(x * scale), Math.floor(y * scale));
  return land.some(([outer, ...holes]) => {
    return ringHolds(outer, x, y) && !holes.some((hole) => ringHolds(hole, x, y));
  });
}

/** A tile with a rim, so that lines and edges don't show where tiles meet. */
export function tileBox(z: number, x: number, y: number, rim = 1 / 32): Box {
  const size = 1 / 2 ** z;
  return {
    minX: (x - rim) * size,
    minY: (y - rim) * size,
    maxX: (x + 1 + rim) * size,
    maxY: (y + 1 + rim) * size,
  };
}
