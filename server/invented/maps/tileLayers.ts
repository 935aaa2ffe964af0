/*
 * Collects what a stretch of the map shows and cuts it to a box, as named layers ready for
 * encoding. Coordinates are projected, with the world running from 0 to 1 and y growing
 * southwards. Both entry points find the coasts and borders first, then groundLayers adds towns,
 * built-up land, water and roads; only layersOf adds labels. The zoom decides throughout what is
 * left out, and long lines are thinned before they are cut. Projected lines of rivers, lakes and
 * roads are kept between calls in one shared table.
 */
import { clipLine, clipPolygon } from '../land/clip';
import {
  boxesMeet,
  boxOf,
  projectX,
  projectY,
  ringArea,
  ringHolds,
  unproject,
  type Box,
  type LatLng,
  type Line,
  type Polygon,
} from '../land/geometry';
import type { Plane, Spot } from '../land/plane';
import { settlementsAround } from '../land/settlements';
import { shoreOf } from '../land/shore';
import { townsNear, type Town } from '../land/towns';
import { allLakes, allRivers } from '../land/water';
import { allCountries, tileBox, worldAround } from '../land/world';
import { gateTowards, hubsAround, roadsFrom, windingLine } from '../streets/highways';
import { netOf } from '../streets/streetNet';
import type { StreetRank } from '../streets/streetNet.types';
import { housesAround } from './buildings';
import { builtRing } from './builtRing';
import type { TileAddress, TileFeature, TileLayer, Tags } from './vectorTile';

/**
 * A street must pass this and showsStreets: a primary street appears at zoom 9 in a guided town,
 * but at 12 or 13 in one that is neither guided nor a day trip.
 */
const FIRST_ZOOM: Record<StreetRank, number> = {
  primary: 9,
  secondary: 10,
  tertiary: 11,
  minor: 12,
  ferry: 11,
  service: 14,
  path: 14,
};
const VISITED_TOWNS_ZOOM = 9;
const LARGE_TOWNS_ZOOM = 12;
const ALL_TOWNS_ZOOM = 13;
const ROADS_ZOOM = 5;
/** In cells of towns, so that the whole tile has its roads. */
const ROADS_REACH: Record<number, number> = { 5: 5, 6: 3, 7: 2 };
/** How wide a cell of towns is that roads join. */
const CELL_DEGREES = 1.5;
const BUILT_ZOOM = 7;
/**
 * A town must be larger than this, not equal, to show its streets at zoom 12 instead of 13 and,
 * unless guided, to count as built-up land from afar.
 */
const SMALLEST_BUILT = 1650;

function showsStreets(town: Town, zoom: number): boolean {
  if (town.guided || town.isDayTrip) return zoom >= VISITED_TOWNS_ZOOM;
  return zoom >= (town.radius > SMALLEST_BUILT ? LARGE_TOWNS_ZOOM : ALL_TOWNS_ZOOM);
}

const lineOf = (path: LatLng[]): Line => path.flatMap((at) => [projectX(at.lng), projectY(at.lat)]);

/**
 * Held weakly by the owner object itself, so a line goes when its owner does, and is found again
 * only through the very same object. Callers share the array and must not change it; thin makes a
 * copy.
 */
const lines = new WeakMap<object, Line>();

/** The line of a river, a lake or a road, which is the same on every tile. */
function lineFor(owner: object, pathOf: () => LatLng[]): Line {
  const line = lines.get(owner) ?? lineOf(pathOf());
  lines.set(owner, line);
  return line;
}

/**
 * Repeats the first point at the end, which the tile writer relies on when it drops the last one.
 * Needs at least one spot.
 */
function ringOf(plane: Plane, spots: Spot[]): Line {
  const ring = lineOf(spots.map(plane.toLatLng));
  ring.push(ring[0], ring[1]);
  return ring;
}

/** Cuts a shape to the tile; nothing when it lies outside or is too small to be seen. */
function area(polygon: Polygon, box: Box, tags: Tags = {}): TileFeature[] {
  const size = boxOf(polygon[0]);
  if (!boxesMeet(size, box)) return [];
  // Judged by the width of the outer ring alone, against the box: on a box 0.1 wide, anything
  // narrower than 0.00025 goes.
  if (size.maxX - size.minX < (box.maxX - box.minX) / 400) return [];
  const cut = clipPolygon(polygon, box);
  return cut ? [{ kind: 'polygon', polygons: [cut], tags }] : [];
}

function stroke(line: Line, box: Box, tags: Tags = {}): TileFeature[] {
  if (!boxesMeet(boxOf(line), box)) return [];
  const lines = clipLine(line, box);
  return lines.length > 0 ? [{ kind: 'line', lines, tags }] : [];
}

/** Leaves out points that fall together at this zoom. */
function thin(line: Line, zoom: number): Line {
  // A tile is 1 / 2 ** zoom wide, so this is a 700th of it, or about 6 steps of the 4096 in the
  // tile's grid.
  const least = 1 / 2 ** zoom / 700;
  const kept = [line[0], line[1]];
  // Distance counts from the last point kept, not from the neighbour, so many tiny steps still add
  // up to a new point. Both ends stay whatever their distance, which keeps rings closed and roads
  // joined to their towns.
  for (let i = 2; i < line.length - 2; i += 2) {
    const [x, y] = kept.slice(-2);
    if (Math.abs(line[i] - x) + Math.abs(line[i + 1] - y) > least) kept.push(line[i], line[i + 1]);
  }
  kept.push(line[line.length - 2], line[line.length - 1]);
  return kept;
}

/** Pairs the outlines of ground with the lagoons inside them. */
function groundOf(town: Town, plane: Plane): Polygon[] {
  const rings = shoreOf(town).ground.map((ring) => ringOf(plane, ring));
  // The largest ring is taken to be ground, and its direction becomes the measure: rings that turn
  // the same way are ground, the others lagoons. This works whichever way the shore is drawn.
  const largest = rings.reduce(
    (a, b) => (Math.abs(ringArea(b)) > Math.abs(ringArea(a)) ? b : a),
    [],
  );
  const turn = Math.sign(ringArea(largest));
  const polygons = rings.filter((ring) => ringArea(ring) * turn > 0).map((ring) => [ring]);
  // One point of the lagoon decides which ground it belongs to; a lagoon that no ground holds is
  // dropped.
  for (const hole of rings.filter((ring) => ringArea(ring) * turn < 0)) {
    polygons.find(([outer]) => ringHolds(outer, hole[0], hole[1]))?.push(hole);
  }
  return polygons;
}

function labels(zoom: number, box: Box): TileLayer[] {
  // The lower edges belong to the box and the upper ones do not, so a label on the line between
  // two adjoining boxes appears in one of them, not both.
  const inside = (x: number, y: number) =>
    x >= box.minX && x < box.maxX && y >= box.minY && y < box.maxY;
  // Multiplying by 4 ** zoom measures a country in tiles, since each zoom has four times as many.
  // A size of 0.0002 gives 0.0032 at zoom 2, too little, and 0.0128 at zoom 3, so its name shows
  // from 3 to 7.
  const countries = allCountries()
    .filter(({ at }) => inside(at[0], at[1]))
    .filter(({ size }) => zoom <= 7 && size * 4 ** zoom > 0.004)
    .map(({ name, at, size }, i): TileFeature => {
      const rank = size > 0.002 ? 1 : size > 0.0003 ? 2 : 3;
      return { kind: 'point', at, tags: { name, rank, order: i } };
    });
  // The cut at 120 keeps the earliest in the order settlementsAround gives. The order tag counts
  // from 0 in each tile, after filtering, so it compares places within one tile only.
  const towns = settlementsAround(zoom, box.minX, box.minY)
    .filter((town) => town.fromZoom <= zoom && inside(town.x, town.y))
    .slice(0, 120)
    .map((town, i): TileFeature => {
      const size = town.population > 1e6 ? 1 : town.population > 1e5 ? 2 : 3;
      const { name, capital } = town;
      return { kind: 'point', at: [town.x, town.y], tags: { name, capital, size, order: i } };
    });
  return [
    { name: 'country', features: countries },
    { name: 'place', features: towns },
  ];
}

function townsIn(box: Box): Town[] {
  // Searches a circle around the middle that reaches the corner, in metres: a degree of latitude
  // is about 111,195, a degree of longitude less by the cosine of the latitude.
  const middle = unproject((box.minX + box.maxX) / 2, (box.minY + box.maxY) / 2);
  const corner = unproject(box.minX, box.minY);
  const margin = Math.hypot(
    (corner.lat - middle.lat) * 111_195,
    (corner.lng - middle.lng) * 111_195 * Math.cos((middle.lat * Math.PI) / 180),
  );
  return townsNear(middle, margin);
}

/** Tells of a shape in a town whether it can reach the box: most don't, and are never projected. */
function reaching(box: Box, plane: Plane): (shape: Spot[]) => boolean {
  // The corners swap their y: projected y grows southwards and the plane's y northwards, so the
  // lowest spot comes from maxY. The test is a rough one with a unit to spare. A shape may pass
  // and still miss the box, which stroke and area settle later.
  const low = plane.toSpot(unproject(box.minX, box.maxY));
  const high = plane.toSpot(unproject(box.maxX, box.minY));
  return (shape) =>
    shape.some(({ x }) => x > low.x - 1) &&
    shape.some(({ x }) => x < high.x + 1) &&
    shape.some(({ y }) => y > low.y - 1) &&
    shape.some(({ y }) => y < high.y + 1);
}

function townLayers(zoom: number, box: Box): Record<string, TileFeature[]> {
  const layers: Record<string, TileFeature[]> = {
    land: [],
    park: [],
    block: [],
    street: [],
    spot: [],
  };
  for (const town of townsIn(box)) {
    if (!showsStreets(town, zoom)) continue;
    const { plane, corners, streets, parks, blocks } = netOf(town);
    const reaches = reaching(box, plane);
    for (const ground of groundOf(town, plane)) layers.land.push(...area(ground, box));
    if (zoom >= 11) for (const park of parks) layers.park.push(...area([ringOf(plane, park)], box));
    if (zoom >= 14) {
      for (const block of blocks.filter(reaches)) {
        // The rings of a block go in as one polygon: the first is the outer ring, which area also
        // measures, and the rest become holes in it.
        const rings = housesAround(block).map((ring) => ringOf(plane, ring));
        if (rings.length > 0) layers.block.push(...area(rings, box));
      }
    }
    for (const { rank, name, path, bridge, oneWay } of streets) {
      if (zoom < FIRST_ZOOM[rank]) continue;
      // A path lists indexes into the corners of the net, not spots.
      const shape = path.map((corner) => corners[corner]);
      if (!reaches(shape)) continue;
      // Flags are set only when true, so a missing bridge or one_way means no.
      const tags: Tags = { rank };
      if (name && zoom >= 13) tags.name = name;
      if (bridge) tags.bridge = true;
      if (oneWay) tags.one_way = true;
      const line = lineOf(shape.map(plane.toLatLng));
      layers.street.push(...stroke(line, box, tags));
    }
    // Spots exist only in guided towns: at 12 and 13 just those of kind area, from 14 the others
    // too, but never hotels or restaurants.
    if (zoom < 12 || !town.guided) continue;
    for (const { name, kind, lat, lng } of town.anchors) {
      if (kind === 'hotel' || kind === 'restaurant' || (zoom < 14 && kind !== 'area')) continue;
      const at = [projectX(lng), projectY(lat)];
      const isInside =
        at[0] >= box.minX && at[0] < box.maxX && at[1] >= box.minY && at[1] < box.maxY;
      if (isInside) layers.spot.push({ kind: 'point', at, tags: { name, kind } });
    }
  }
  return layers;
}

/** Built-up land, from afar. */
function builtLayer(zoom: number, box: Box): TileFeature[] {
  // Ends at 12 because from zoom 13 showsStreets holds for every town, and real streets take over.
  if (zoom < BUILT_ZOOM || zoom > 12) return [];
  return townsIn(box)
    .filter((town) => !town.wild && (town.guided || town.radius > SMALLEST_BUILT))
    .flatMap((town) => area([builtRing(town)], box));
}

/** Main roads between towns, from the edge of one town to the edge of the next. */
function roadLayer(zoom: number, box: Box, reach: number): TileFeature[] {
  if (zoom < ROADS_ZOOM) return [];
  const middle = unproject((box.minX + box.maxX) / 2, (box.minY + box.maxY) / 2);
  // The comparison of keys keeps one direction, so a road listed from both of its towns is not
  // drawn twice. Ferries are left out here.
  return hubsAround(middle, reach)
    .flatMap(roadsFrom)
    .filter(({ ends: [a, b], ferry }) => a.key < b.key && !ferry)
    .flatMap((road) => {
      const [a, b] = road.ends;
      // The stored line runs from gate to gate in full detail. Town middles and thinning depend on
      // the zoom, so they are applied afterwards to a fresh array and never stored.
      const between = lineFor(road, () =>
        windingLine(gateTowards(a, b.middle), gateTowards(b, a.middle), road.key),
      );
      // A town whose own streets are not drawn yet is crossed by its main roads.
      const [start, end] = [a, b].map((town) =>
        showsStreets(town, zoom) ? [] : lineOf([town.middle]),
      );
      return stroke(thin([...start, ...between, ...end], zoom), box, { rank: 'road' });
    });
}

function waterLayer(zoom: number, box: Box): TileFeature[] {
  if (zoom < 7) return [];
  const rivers = allRivers().flatMap((river) => {
    const { name, width, path } = river;
    const line = lineFor(river, () => path);
    if (!boxesMeet(boxOf(line), box)) return [];
    // The projection stretches the north: the style turns this figure into pixels.
    const stretched = Math.round(width / Math.cos((path[0].lat * Math.PI) / 180));
    return stroke(thin(line, zoom), box, { name, width: stretched });
  });
  const lakes = allLakes().flatMap((lake) =>
    area([lineFor(lake, () => lake.shore)], box, { name: lake.name }),
  );
  return [...rivers, ...lakes];
}

/**
 * The zoom sets the detail, which may be finer than that of the tile the world was looked up by.
 */
interface Cut {
  zoom: number;
  box: Box;
  world: ReturnType<typeof worldAround>;
  /** How far the roads reach that cross the box, in cells of towns. */
  reach: number;
}

function groundLayers({ zoom, box, world, reach }: Cut): TileLayer[] {
  const coast = world.land.flatMap((rings): TileFeature[] => {
    // Eight numbers are four points, the least a closed ring can have: three corners and the first
    // one again.
    const thinned = rings.map((ring) => thin(ring, zoom)).filter((ring) => ring.length >= 8);
    return thinned.length > 0 ? area(thinned, box) : [];
  });
  const { land, park, block, street, spot } = townLayers(zoom, box);
  return [
    { name: 'land', features: [...coast, ...land] },
    { name: 'built', features: builtLayer(zoom, box) },
    { name: 'park', features: park },
    { name: 'block', features: block },
    { name: 'water', features: waterLayer(zoom, box) },
    { name: 'border', features: world.borders.flatMap((line) => stroke(thin(line, zoom), box)) },
    { name: 'street', features: [...roadLayer(zoom, box, reach), ...street] },
    { name: 'spot', features: spot },
  ];
}

/**
 * Wider reaches are listed for zooms 5 to 7; the rest use 1. Labels get a box of their own, made
 * with 0 as last argument, so that each is placed by its exact point.
 */
export function layersOf({ z, x, y }: TileAddress): TileLayer[] {
  const world = worldAround(z < 6 ? '50m' : '10m', z, x, y);
  const cut = { zoom: z, box: tileBox(z, x, y), world, reach: ROADS_REACH[z] ?? 1 };
  return [...groundLayers(cut), ...labels(z, tileBox(z, x, y, 0))];
}

/** What a box of any shape shows, in one piece: tiles side by side would show their seams. */
export function layersIn(zoom: number, box: Box): Map<string, TileFeature[]> {
  let z = zoom;
  const tileAt = (n: number) => Math.floor(n * 2 ** z);
  const isWhole = () =>
    tileAt(box.minX) === tileAt(box.maxX) && tileAt(box.minY) === tileAt(box.maxY);
  // Steps out until one tile holds the whole box, since worldAround is asked for a single tile. A
  // box from 0.4 to 0.6 straddles the middle of the world and ends at zoom 0. The loop works
  // because tileAt reads z afresh on each call.
  while (z > 0 && !isWhole()) z--;
  const world = worldAround(zoom < 5 ? '50m' : '10m', z, tileAt(box.minX), tileAt(box.minY));
  // Half the box's width in cells, rounded up, and one more, but at most 9: a box 10 degrees wide
  // gives 10 / 1.5 / 2 = 3.33, so 1 + 4 = 5.
  const reach = Math.min(9, 1 + Math.ceil(((box.maxX - box.minX) * 360) / CELL_DEGREES / 2));
  return new Map(
    groundLayers({ zoom, box, world, reach }).map(({ name, features }) => [name, features]),
  );
}
