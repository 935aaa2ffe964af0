// Writes the land of the world and its countries to src/maps/legs/data, from Natural Earth's
// outlines: `node tools/landmasses.mjs`. landmass.ts and borders.ts in src/maps/legs read them.
import { readFileSync, writeFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { fileURLToPath } from 'node:url';
import { format } from 'prettier';
import { feature } from 'topojson-client';

const PER_DEGREE = 200;
/** Degrees that an outline may be off. */
const TOLERANCE = 0.01;
const BORDER_TOLERANCE = 0.03;
/** Degrees across: what is smaller has a neighbour of the same country. */
const SMALLEST = 0.05;
/** Land on both sides of so narrow a water has a bridge. */
const BRIDGED_KM = 0.8;
const KM_PER_DEGREE = 111;

const at = (path) => fileURLToPath(new URL(path, import.meta.url));
const { links, roadless } = JSON.parse(readFileSync(at('landLinks.json'), 'utf8'));
const require = createRequire(import.meta.url);
const world = require('world-atlas/land-10m.json');
const atlas = require('world-atlas/countries-10m.json');

/** The outlines run on across the date line; a plain map needs them cut there. */
function flatten(ring) {
  let turns = 0;
  const points = ring.map(([lng, lat], i) => {
    const step = i ? lng - ring[i - 1][0] : 0;
    if (Math.abs(step) > 180) turns -= Math.sign(step);
    return [lng + turns * 360, lat];
  });
  // Round a pole it comes back a whole turn away.
  if (turns) points.push([points.at(-1)[0], -90], [points[0][0], -90], points[0]);
  const lngs = points.map(([lng]) => lng);
  const [least, most] = [
    lngs.reduce((a, b) => Math.min(a, b)),
    lngs.reduce((a, b) => Math.max(a, b)),
  ];
  if (least >= -180 && most <= 180) return [points];
  return [-360, 0, 360]
    .map((shift) => points.map(([lng, lat]) => [lng + shift, lat]))
    .map((moved) => clip(clip(moved, 1), -1))
    .filter((piece) => piece.length > 3);
}

/** The part of an outline on this side of the date line; `side` is 1 in the east, -1 in the west. */
function clip(ring, side) {
  const isIn = ([lng]) => lng * side <= 180;
  const kept = ring.flatMap((to, i) => {
    const from = ring[(i || ring.length) - 1];
    if (isIn(from) === isIn(to)) return isIn(to) ? [to] : [];
    const edge = 180 * side;
    const lat = from[1] + ((to[1] - from[1]) * (edge - from[0])) / (to[0] - from[0]);
    return isIn(to) ? [[edge, lat], to] : [[edge, lat]];
  });
  return kept.length ? [...kept, kept[0]] : [];
}

const rings = feature(world, world.objects.land)
  .features.flatMap(({ geometry }) =>
    geometry.type === 'Polygon'
      ? [geometry.coordinates[0]]
      : geometry.coordinates.map(([outline]) => outline),
  )
  .flatMap(flatten);

const group = rings.map((_, i) => i);
const groupOf = (i) => (group[i] === i ? i : (group[i] = groupOf(group[i])));
const join = (a, b) => {
  const [low, high] = [groupOf(a), groupOf(b)].sort((x, y) => x - y);
  group[high] = low;
};

const km = ([lng1, lat1], [lng2, lat2]) =>
  Math.hypot((lng2 - lng1) * Math.cos((lat1 * Math.PI) / 180), lat2 - lat1) * KM_PER_DEGREE;

/** The points of an outline, close enough together that none can hide a strait. */
function* pointsOf(ring) {
  for (let i = 1; i < ring.length; i++) {
    const [from, to] = [ring[i - 1], ring[i]];
    const parts = Math.min(200, Math.ceil(km(from, to) / (BRIDGED_KM / 2)) || 1);
    for (let k = 0; k < parts; k++)
      yield [0, 1].map((axis) => from[axis] + ((to[axis] - from[axis]) * k) / parts);
  }
}

function joinNeighbours() {
  const size = (BRIDGED_KM / KM_PER_DEGREE) * 1.5;
  const cells = new Map();
  rings.forEach((ring, i) => {
    for (const point of pointsOf(ring)) {
      const [column, row] = point.map((value) => Math.floor(value / size));
      for (let x = column - 1; x <= column + 1; x++)
        for (let y = row - 1; y <= row + 1; y++)
          for (const [other, there] of cells.get(`${x},${y}`) ?? [])
            if (groupOf(other) !== groupOf(i) && km(point, there) < BRIDGED_KM) join(i, other);
      const key = `${column},${row}`;
      if (!cells.has(key)) cells.set(key, []);
      cells.get(key).push([i, point]);
    }
  });
}

function contains(ring, [lng, lat]) {
  let inside = false;
  for (let i = 1; i < ring.length; i++) {
    const [[ax, ay], [bx, by]] = [ring[i - 1], ring[i]];
    if (ay > lat !== by > lat && lng < ((bx - ax) * (lat - ay)) / (by - ay) + ax) inside = !inside;
  }
  return inside;
}

function landAt(point, name) {
  const found = rings.findIndex((ring) => contains(ring, point));
  if (found >= 0) return found;
  const reach = rings.map((ring) =>
    ring.reduce((least, spot) => Math.min(least, km(spot, point)), Infinity),
  );
  const nearest = reach.indexOf(Math.min(...reach));
  if (reach[nearest] > 5) throw new Error(`There is no land at ${name}`);
  return nearest;
}

/** Drops the points that lie nearly on the line between others. */
function simplify(points, tolerance) {
  if (points.length < 3) return points;
  const [from, to] = [points[0], points.at(-1)];
  const [dx, dy] = [to[0] - from[0], to[1] - from[1]];
  const length = Math.hypot(dx, dy);
  let farthest = 0;
  let split = 0;
  for (let i = 1; i < points.length - 1; i++) {
    const [x, y] = [points[i][0] - from[0], points[i][1] - from[1]];
    const off = length ? Math.abs(dx * y - dy * x) / length : Math.hypot(x, y);
    if (off > farthest) [farthest, split] = [off, i];
  }
  if (farthest <= tolerance) return [from, to];
  return [
    ...simplify(points.slice(0, split + 1), tolerance).slice(0, -1),
    ...simplify(points.slice(split), tolerance),
  ];
}

/** Differences in the characters of an encoded polyline. */
function encode(numbers) {
  let text = '';
  for (const number of numbers) {
    let rest = number < 0 ? -number * 2 - 1 : number * 2;
    for (; rest >= 32; rest >>= 5) text += String.fromCharCode((32 | (rest & 31)) + 63);
    text += String.fromCharCode(rest + 63);
  }
  return text;
}

const differences = (values) => values.map((value, i) => value - (values[i - 1] ?? 0));

function outlineText(ring, tolerance) {
  const points = simplify(ring, tolerance).map((point) =>
    point.map((v) => Math.round(v * PER_DEGREE)),
  );
  const kept = points.filter(
    ([x, y], i) => i && (x !== points[i - 1][0] || y !== points[i - 1][1]),
  );
  if (kept.length < 3) return null;
  const [lngs, lats] = [0, 1].map((axis) => differences(kept.map((point) => point[axis])));
  const box = [1, 0].flatMap((axis) => {
    const values = kept.map((point) => point[axis]);
    const least = values.reduce((a, b) => Math.min(a, b));
    return [least, values.reduce((a, b) => Math.max(a, b)) - least];
  });
  return { text: encode(kept.flatMap((_, i) => [lats[i], lngs[i]])), box };
}

joinNeighbours();
for (const { name, from, to } of links) join(landAt(from, name), landAt(to, name));
const remote = new Set(roadless.map(({ name, at: point }) => groupOf(landAt(point, name))));

const land = rings
  .map((ring, i) => ({ outline: outlineText(ring, TOLERANCE), id: groupOf(i) }))
  .filter(({ outline }) => outline);
const data = {
  v: 1,
  q: PER_DEGREE,
  g: land.map(({ outline }) => outline.text),
  b: encode(land.flatMap(({ outline }) => outline.box)),
  l: encode(differences(land.map(({ id }) => id))),
  r: [...remote],
  x: links.flatMap(({ from, to }) =>
    [from[1], from[0], to[1], to[0]].map((value) => Math.round(value * PER_DEGREE)),
  ),
};

/** Natural Earth numbers the countries ("276"), and Kosovo has no number. */
const codeOf = ({ id, properties }) =>
  id ? new Intl.Locale(`und-${id}`).region : properties.name === 'Kosovo' ? 'XK' : null;

/** With the holes that other countries leave in them. */
function bordersOf({ geometry: { type, coordinates } }) {
  const rings = (type === 'Polygon' ? coordinates : coordinates.flat()).flatMap(flatten);
  const textsOf = (tolerance) => rings.flatMap((ring) => outlineText(ring, tolerance) ?? []);
  const outlines = textsOf(BORDER_TOLERANCE);
  const large = outlines.filter(({ box }) => Math.max(box[1], box[3]) >= SMALLEST * PER_DEGREE);
  return large.length ? large : textsOf(0);
}

const countries = feature(atlas, atlas.objects.countries)
  .features.map((country) => ({ code: codeOf(country), outlines: bordersOf(country) }))
  .filter(({ code, outlines }) => code && outlines.length);
const borders = {
  q: PER_DEGREE,
  c: countries.map(({ code, outlines }) => `${code} ${outlines.length}`).join(' '),
  g: countries.flatMap(({ outlines }) => outlines.map(({ text }) => text)),
  b: encode(countries.flatMap(({ outlines }) => outlines.flatMap(({ box }) => box))),
};

for (const [name, content] of Object.entries({ landmasses: data, borders })) {
  const text = await format(JSON.stringify(content), { parser: 'json', printWidth: 100 });
  writeFileSync(at(`../src/maps/legs/data/${name}.json`), text);
  console.log(`${name}: ${content.g.length} outlines, ${Math.round(text.length / 1024)} KB`);
}
